/**
 * Sample arguments for opening `MainTaskUpgradeView`, in the shape that the task bar passes.
 */
export default {
  MainTaskUpgradeView: { args: () => ({ level: 4 }) },
} satisfies Examples;
