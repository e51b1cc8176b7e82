interface HomeFacts {
  readonly isGtpGoal: boolean;
  readonly isSubscribed: boolean;
  readonly isExpired: boolean;
  readonly isLight: boolean;
  readonly isD7Flow: boolean;
  readonly showReminderCard: boolean;
  readonly suggestionCount: number;
}

/** Which blocks the tab shows above the topic groups. */
export function homeBlocks(facts: HomeFacts) {
  const isOrdinary = !facts.isGtpGoal;
  const isSubscriber = isOrdinary && facts.isSubscribed;
  const isActive = isSubscriber && !facts.isExpired;
  return {
    offer: isOrdinary && !isActive,
    reminder: isActive && !facts.isLight && facts.showReminderCard,
    progress: isActive,
    quickPractice: isOrdinary && facts.isD7Flow,
    problemSets: isSubscriber,
    suggestions: isSubscriber && facts.suggestionCount > 1,
  };
}
