#pragma once

// Asks whether the player likes it here, once for each garden.
class MyReviewManager
{
public:
    // After a good photo. Whether it is time for it is for the caller to say: the record's IsReviewPopup and IsReviewRate tell that it was asked.
    static void ShowAppReview();
};
