#pragma once

#include "engine/base/Enum.h"

ENUM(PurchaseType, None, Heart, Star, Cash, IAP, AD, Free)    // what a price is paid with
ENUM(LimitedType, None, One, Week, Month, Day)                // how often a good may be bought
ENUM(SubscriptionType, None, Ticket, Subscription, CashTicket)
