#pragma once

// Asks once for each garden whether the player likes it here: by the platform's own sheet, or where there is none in the game's words.
class MyReviewManager
{
public:
    // After a good photo. Whether it is time for it is for the caller to say: the record's IsReviewPopup and IsReviewRate tell that it was asked.
    static void ShowAppReview();
};
