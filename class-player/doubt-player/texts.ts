/**
 * Holds the doubt player's fixed texts; SOLUTIONS_BY_EDUCATOR ends in a space because a name is
 * appended to it.
 */
export const DOUBT_PLAYER_STRINGS = {
  LOADING_VIDEO: 'Loading your solution',
  SOLUTIONS_BY_EDUCATOR: 'Solutions by ',
  SOLUTIONS_SCREEN: 'Solutions Screen',
  CLOSE: 'Close',
  RETRY_BS: {
    TITLE: "Your feedback wasn't sent",
    DESCRIPTION: 'Check your connection and try again. We kept what you wrote.',
    CANCEL: 'Cancel',
    TRY_AGAIN: 'Try again',
  },
} as const;
