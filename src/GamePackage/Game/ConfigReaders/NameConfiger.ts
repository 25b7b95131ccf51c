import { SexType } from "../../Configs/GameDefType/SexType";
import { NickNameLib } from "../../Configs/NickNameLib";

/** Proposes names for a new player. A pattern whose words are missing gives an empty name. */
export class NameConfiger {
  /** One in four is a man. */
  static randomSex() {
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

  static getType3() {
    return join(oneOf([NickNameLib.noun, NickNameLib.adverb]), NickNameLib.verb);
  }

  static getType4() {
    return join(NickNameLib.noun, NickNameLib.noun);
  }

  static getType5() {
    return join(NickNameLib.adjective, NickNameLib.noun);
  }

  /** @published */
  static getType6() {
    return join(NickNameLib.adverb, NickNameLib.verbObj);
  }
}

function join(first: string[], second: string[]) {
  return first.length && second.length ? oneOf(first) + oneOf(second) : "";
}

function oneOf<Choice>(choices: Choice[]) {
  return choices[Math.floor(Math.random() * choices.length)];
}
