#pragma once

#include "engine/base/Fields.h"
#include "game/core/LazySingleton.h"
#include "game/tables/ITableBase.h"

// The game's design constants, each a row of the table by its name. "Per" is in percent.
struct CommonInfo
{
    using Ints = std::vector<int>;
    using Texts = std::vector<std::string>;

    // Earnings while away: minutes that count, with the ticket's and with every buff; and what is added to them, also for a film
    int InitOfflineRewardTime = 0, CashTicketMaxOfflineRewardTime = 0, MaxOfflineRewardTime = 0;
    int OfflineRewardValuePer = 0, AdOfflineRewardValuePer = 0;

    // Films for hearts, stars and gems: seconds between them, and what they give in percent of a second's income
    int AdHeartGetCoolTime = 0, AdStarGetCoolTime = 0, AdCashGetCoolTime = 0;
    int AdHeartGetValuePer = 0, AdStarGetValuePer = 0;
    int CashTicketAdHeartGetValuePer = 0, CashTicketAdStarGetValuePer = 0;
    int InitAdCashGet = 0, IncAdCashGet = 0;
    Ints AdCashGetRate;

    // Films for a doubled income: seconds that it lasts
    int AdHeartBuffValuePer = 0, AdStarBuffValuePer = 0;
    int AdHeartBuffDurationTime = 0, AdStarBuffDurationTime = 0;
    std::string AdBuffShowArea;
    int AdBuffShowAreaLv = 0;

    // Every so many films there is something more
    int AdBonusView = 0, AdHeartBonusView = 0, AdStarBonusView = 0, AdEtcBonusView = 0;
    int AdBonusCashGet = 0, AdEtcBonusTicketGet = 0;

    // Chests: gems, and minutes between free ones
    int NormalChestCash = 0, PremiumChestCash = 0;
    int FreeNormalChestCoolTime = 0, FreePremiumChestCoolTime = 0;

    // Animals: how many live in the world, pieces to open one and for its levels, hearts for a call, and what a meeting gives
    int TotalAnimalPopulationCount = 0;
    int UnlockAnimalCount = 0, InitAnimalLvUpValue = 0, IncAnimalLvUpValue = 0, MaxAnimalLvUp = 0;
    int InitAnimalSpawnValue = 0, IncAnimalSpawnValuePer = 0;
    int AnimalCommuneHeart = 0, AnimalCommuneStar = 0, AnimalInteractionCoolTime = 0;

    // Bubbles in the world: seconds, and chances in percent
    int CameraToolTipCoolTime = 0;
    int MaxAnimalHeartToolTipCount = 0, AnimalHeartToolTipCoolTime = 0, AnimalHeartToolTipRate = 0, AnimalHeartGetTime = 0;
    Ints AnimalHappyToolTipRate, AnimalHappyToolTipStarGet;
    int HumanHeartGetTime = 0;

    // Costumes: pieces to open one and for its levels, levels of a grade, gems for an entry of the book
    int UnlockEquipCount = 0, InitEquipLvUpValue = 0, IncEquipLvUpValue = 0, MaxEquipLvUp = 0;
    int GradeUpEquipLvUp = 0, CollectionRewardCashGet = 0;

    // From level Start on an area waits for its human: it may be Start levels ahead of one for each Limit of the human's
    int MaxAreaLvUp = 0, AreaLvUpLimitStart = 0, AreaLvUpLimit = 0;
    int HumanCharBonusGetValue = 0, HumanCharBonusGetLv = 0;    // so much more for each so many levels
    int AreaBonusGetValue = 0, AreaBonusGetLv = 0;

    // Photos: percent of a second's income; gems for the first few that are shared in a day
    int CameraShootHeartGetValue = 0, ShareCashGet = 0, ShareCount = 0;

    // The sky: a constellation and the level of its lab that opens something; gems or minutes for new journeys
    Texts ThemeOpen, HoroscopeOpen, ObserveOpen;
    int PlanetExplorationRefresh = 0, PlanetExplorationRefreshFree = 0;

    // Shop and events
    int BeginnerPackageLimitedTime = 0;    // minutes
    Ints PremiumPassRewardCount;           // missions for each step of the season's pass
    int EventPieceCash = 0;
    Texts EventMission1Date;    // the last two are its first and last day, each year's if they name none
    int EventPassShopPlusValue = 0;
    Texts EventTodayReward;

    // Tutorials
    int TutorialRewardCash = 0;
    std::string TutorialRecipeId;

    // Gathering: seconds, chances in percent, gems for more places
    int InitMaterialGetTime = 0, InitUniqueGetRate = 0, InitMaterialGet2x = 0;
    int InitMaterialSlot = 0, InitMaterialSlotOpenCash = 0, IncMaterialSlotOpenCash = 0, MaterialSlotMaxCount = 0;
    Ints MaterialTypeRate;    // by MaterialType
    int MaterialGetPerJobExp = 0, JobOpenLv = 0;
    int MaterialHeartGet1 = 0, MaterialHeartGet2 = 0, MaterialHeartGet3 = 0, MaterialHeartGet4 = 0, MaterialHeartGet5 = 0;
    int MaterialStarGet1 = 0, MaterialStarGet2 = 0, MaterialStarGet3 = 0, MaterialStarGet4 = 0, MaterialStarGet5 = 0;

    // Crafting: places, gems for ten minutes less, for more places, for recipes; minutes between new offers
    int InitMakingCount = 0, MakingCompleteCash = 0, MakingUpgradeMaxStep = 0;
    Ints MakingUpgradeCash;
    int MaterialShopRefreshTime = 0, MaterialShopADRefreshCount = 0;
    int FixRecipeChestRefreshTime = 0, FixRecipeChestCash = 0, RecipeChestCash = 0;
    Ints RecipeGetGradeRate, MaterialGetRate;

    FIELDS(InitOfflineRewardTime, CashTicketMaxOfflineRewardTime, MaxOfflineRewardTime, OfflineRewardValuePer, AdOfflineRewardValuePer,
           AdHeartGetCoolTime, AdStarGetCoolTime, AdCashGetCoolTime, AdHeartGetValuePer, AdStarGetValuePer, CashTicketAdHeartGetValuePer,
           CashTicketAdStarGetValuePer, InitAdCashGet, IncAdCashGet, AdCashGetRate, AdHeartBuffValuePer, AdStarBuffValuePer,
           AdHeartBuffDurationTime, AdStarBuffDurationTime, AdBuffShowArea, AdBuffShowAreaLv, AdBonusView, AdHeartBonusView,
           AdStarBonusView, AdEtcBonusView, AdBonusCashGet, AdEtcBonusTicketGet, NormalChestCash, PremiumChestCash, FreeNormalChestCoolTime,
           FreePremiumChestCoolTime, TotalAnimalPopulationCount, UnlockAnimalCount, InitAnimalLvUpValue, IncAnimalLvUpValue, MaxAnimalLvUp,
           InitAnimalSpawnValue, IncAnimalSpawnValuePer, AnimalCommuneHeart, AnimalCommuneStar, AnimalInteractionCoolTime,
           CameraToolTipCoolTime, MaxAnimalHeartToolTipCount, AnimalHeartToolTipCoolTime, AnimalHeartToolTipRate, AnimalHeartGetTime,
           AnimalHappyToolTipRate, AnimalHappyToolTipStarGet, HumanHeartGetTime, UnlockEquipCount, InitEquipLvUpValue, IncEquipLvUpValue,
           MaxEquipLvUp, GradeUpEquipLvUp, CollectionRewardCashGet, MaxAreaLvUp, AreaLvUpLimitStart, AreaLvUpLimit, HumanCharBonusGetValue,
           HumanCharBonusGetLv, AreaBonusGetValue, AreaBonusGetLv, CameraShootHeartGetValue, ShareCashGet, ShareCount, ThemeOpen,
           HoroscopeOpen, ObserveOpen, PlanetExplorationRefresh, PlanetExplorationRefreshFree, BeginnerPackageLimitedTime,
           PremiumPassRewardCount, EventPieceCash, EventMission1Date, EventPassShopPlusValue, EventTodayReward, TutorialRewardCash,
           TutorialRecipeId, InitMaterialGetTime, InitUniqueGetRate, InitMaterialGet2x, InitMaterialSlot, InitMaterialSlotOpenCash,
           IncMaterialSlotOpenCash, MaterialSlotMaxCount, MaterialTypeRate, MaterialGetPerJobExp, JobOpenLv, MaterialHeartGet1,
           MaterialHeartGet2, MaterialHeartGet3, MaterialHeartGet4, MaterialHeartGet5, MaterialStarGet1, MaterialStarGet2, MaterialStarGet3,
           MaterialStarGet4, MaterialStarGet5, InitMakingCount, MakingCompleteCash, MakingUpgradeMaxStep, MakingUpgradeCash,
           MaterialShopRefreshTime, MaterialShopADRefreshCount, FixRecipeChestRefreshTime, FixRecipeChestCash, RecipeChestCash,
           RecipeGetGradeRate, MaterialGetRate)
};

// CommonTable::Instance()->MaxAreaLvUp
class CommonTable : public ITableBase, public LazySingleton<CommonTable>, public CommonInfo
{
public:
    CommonTable() : ITableBase("res_data_1019.txt") {}

    bool ApplyContents(const std::string& csv) override;

    double MaterialGradeToHeartValue(int materialGrade) const;    // percent of a second's income
    double MaterialGradeToStarValue(int materialGrade) const;
};
