/**
 * Shows the rating window with four stars chosen, as the index starts at zero.
 */
export default {
  GoogleGradeView: { after: (client) => client.tap("GoogleGradeView", "win.list_star.3") },
} satisfies Examples;
