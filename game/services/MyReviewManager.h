#pragma once

// Asks the player for a review, using the platform's review sheet or, on a device without the platform's services, the game's own popups.
class MyReviewManager
{
public:
    // Call this after the player has taken a photo, but only if IsReviewPopup and IsReviewRate aren't set in the save. Sets both, so that
    // the player is asked only once.
    static void ShowAppReview();
};
