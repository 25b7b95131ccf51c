/**
 * Sets up the pigeon screens as examples; the letter is reached as a player would, by a release, a
 * wait and a tap.
 */
export default {
  PigeonView: {},
  "PigeonView:flight": {
    after: (client) => client.tap("PigeonView", "btn_release"),
    strip: { frames: 6, every: 0.12 },
    area: [0, 600, 720, 600],
  },
  PigeonLetterView: {
    async open(client) {
      await client.open("PigeonView");
      await client.tap("PigeonView", "btn_release");
      await client.pass(3);
      await client.tap("PigeonLettersView", "list_letters.0.btn_open");
    },
  },
} satisfies Examples;
