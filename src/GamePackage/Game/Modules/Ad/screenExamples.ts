/**
 * Opens the story window with a sample ad id and an empty callback.
 */
export default {
  AdView: { args: { adId: "1_1", callback() {} } },
} satisfies Examples;
