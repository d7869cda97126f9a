import * as Haptics from 'expo-haptics';

// Feedback must never hold up or break the control that gives it.
const quietly = (feedback: () => Promise<void>) => {
  try {
    feedback().catch(() => {});
  } catch {
    // This phone has no vibration motor.
  }
};

/** The light tick under a tap: the phone's own, so that it keeps to the person's touch feedback setting. */
export const tap = () => quietly(() => Haptics.performAndroidHapticsAsync(Haptics.AndroidHaptics.Clock_Tick));

export const success = () =>
  quietly(() => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success));

export const failure = () => quietly(() => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Error));
