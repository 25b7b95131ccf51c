/*
 * Holds the unopened letters and whether the pigeon is away, filled by the login data and then by
 * pushes and replies. Whatever alters the letters ends in `changed`, which sets both red dots
 * before it sends `pigeon_changed`.
 */
import { BaseModel, Dispatcher } from "#core";
import { RPCReq } from "#net";
import { RedManager } from "../../Manager/RedManager";

declare global {
  interface Models {
    PigeonModel: PigeonModel;
  }

  interface EventNames {
    pigeon_changed: unknown;
  }
}

type Letter = Records["PigeonLetter"];

/** The letters and gifts that pigeons have brought and nobody has opened. */
export class PigeonModel extends BaseModel {
  /** The pigeon has been sent off and isn't back. */
  isAway = false;
  private letters: Letter[] = [];

  override init() {
    RedManager.addMap("M_PIGEON", ["V_PIGEON_LETTERS", "V_PIGEON_GIFTS"]);
  }

  loginPlayerDataFinish({ baseData }: Pushes["Login_PlayerDataEx"]) {
    this.isAway = false;
    this.letters = baseData.pigeonLetters ?? [];
    this.changed();
  }

  /** Push: a pigeon is back. */
  Pigeon_Arrived(_event: string, { letter }: Pushes["Pigeon_Arrived"]) {
    this.isAway = false;
    this.letters.push(letter);
    this.changed();
  }

  release(onReleased: () => void) {
    // The pigeon counts as away from the reply on, not from the request, and before the callback
    // runs.
    RPCReq.send("Pigeon_Release", {}, () => {
      this.isAway = true;
      onReleased();
    });
  }

  open(letter: Letter, onOpened: () => void) {
    RPCReq.send("Pigeon_Open", { id: letter.id }, ({ id }) => {
      this.letters = this.letters.filter((other) => other.id !== id);
      this.changed();
      onOpened();
    });
  }

  /**
   * Splits the letters in two without overlap: of one plain letter and two with gifts, `false`
   * gives one and `true` gives two.
   */
  waiting(withGift: boolean) {
    return this.letters.filter(({ hasGift }) => hasGift === withGift);
  }

  private changed() {
    RedManager.updateValue("V_PIGEON_LETTERS", this.waiting(false).length > 0);
    RedManager.updateValue("V_PIGEON_GIFTS", this.waiting(true).length > 0);
    Dispatcher.dispatchEvent("pigeon_changed");
  }
}
