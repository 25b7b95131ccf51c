/*
 * Makes up random names by joining two words from the lists in `NickNameLib`. Each kind of name
 * only chooses the lists; `join` picks the words and keeps them from meeting in the same
 * character.
 */
import { SexType } from "../../Configs/GameDefType/SexType";
import { NickNameLib } from "../../Configs/NickNameLib";

/** A name is empty if there are no words for it. */
export class NameConfiger {
  static randomSex() {
    // One in four is male.
    return oneOf([SexType.Male, SexType.Female, SexType.Female, SexType.Female]);
  }

  static randomName(sex: SexType) {
    return NameConfiger.getType1(sex);
  }

  static getType1(sex: SexType) {
    return join(NickNameLib.name, sex === SexType.Male ? NickNameLib.male : NickNameLib.female);
  }

  /** @published */
  static getType2() {
    return join(oneOf([NickNameLib.verb, NickNameLib.adjective]), NickNameLib.noun);
  }

  /** @published */
  static getType3() {
    return join(oneOf([NickNameLib.noun, NickNameLib.adverb]), NickNameLib.verb);
  }

  /** @published */
  static getType4() {
    return join(NickNameLib.noun, NickNameLib.noun);
  }

  /** @published */
  static getType5() {
    return join(NickNameLib.adjective, NickNameLib.noun);
  }

  /** @published */
  static getType6() {
    return join(NickNameLib.adverb, NickNameLib.verbObj);
  }
}

/** Avoids doubled characters, as in "云云起". */
function join(first: string[], second: string[]) {
  const beginning = oneOf(first);
  // After "种药" the word "药师" is left out and "掌柜" may follow. If no word remains, the whole name
  // is empty, not just its second half.
  const end = beginning && oneOf(second.filter((word) => word[0] !== beginning.at(-1)));
  return end ? beginning + end : "";
}

function oneOf<Choice>(choices: Choice[]) {
  // `Math.random()` stays below 1, so the index is in range; an empty list gives undefined, which
  // `join` relies on.
  return choices[Math.floor(Math.random() * choices.length)];
}
