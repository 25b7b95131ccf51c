/*
 * Sends out a pigeon that returns with a letter. Releasing it only sets an alarm; when that goes
 * off, the letter joins the player's waiting ones and is pushed to them, and opening it takes it
 * off the list.
 */
import { memory, refuse, rules, setAlarm } from "#rules";

/** Milliseconds that a pigeon is away. */
const FLIGHT = 1500;

const letters = [
  { sender: "铁匠铺掌柜", text: "新炉已热，少侠得空来看看。", hasGift: false },
  { sender: "山中故人", text: "采得几味草药，随信带上。", hasGift: true },
  { sender: "渡口船家", text: "昨夜江上有灯，似是旧友归来。", hasGift: false },
  { sender: "茶楼说书人", text: "少侠的故事卖座，分你一份茶钱。", hasGift: true },
];

const loft = memory("Pigeon", () => ({ sent: 0, waiting: [] as Records["PigeonLetter"][] }));

export default rules({
  Login_PlayerDataEx: (player) => ({ pigeonLetters: loft(player).waiting }),

  Pigeon_Release(player) {
    setAlarm(player, "pigeon", player.now() + FLIGHT);
    return {};
  },

  alarms: {
    pigeon(player) {
      const state = loft(player);
      // The id has to be worked out before `sent++`. The first letter gets id 1, and the fifth
      // gets id 5 with the first text again.
      const letter = { id: state.sent + 1, ...letters[state.sent++ % letters.length] };
      state.waiting.push(letter);
      player.push("Pigeon_Arrived", { letter });
    },
  },

  Pigeon_Open(player, { id }) {
    const { waiting } = loft(player);
    const place = waiting.findIndex((letter) => letter.id === id);
    // Without this stop, a place of -1 would make `splice` remove the last letter.
    if (place < 0) refuse("ParamError");
    waiting.splice(place, 1);
    return { id };
  },
});
