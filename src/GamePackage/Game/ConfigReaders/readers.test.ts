import { expect, test, vi } from "vitest";
import { SexType } from "../../Configs/GameDefType/SexType";
import { NickNameLib } from "../../Configs/NickNameLib";
import { useTables } from "../../Configs/testTables";
import { ConstConfiger } from "./ConstConfiger";
import { NameConfiger } from "./NameConfiger";

test("missing constants read as nothing, each list as one of its own", () => {
  useTables({ t_const: { ReName: { value: 200 }, InitialName: { valueStr: "少侠" } } });
  expect(ConstConfiger.getValueByKey("ReName")).toBe(200);
  expect(ConstConfiger.getValueStrByKey("InitialName")).toBe("少侠");
  expect(ConstConfiger.getValueByKey("guide")).toBe(0);
  expect(ConstConfiger.getValueStrByKey("guide")).toBe("");
  expect(ConstConfiger.getValueArrayByKey("guide")).toEqual([]);
  expect(ConstConfiger.getValueArrayByKey("guide")).not.toBe(ConstConfiger.getValueArrayByKey("guide"));
  useTables({});
  expect(ConstConfiger.getValueByKey("ReName")).toBe(0);
});

test("a name is made of words for its sex, and empty without words", () => {
  const random = vi.spyOn(Math, "random").mockReturnValue(0.999);
  expect(NameConfiger.randomSex()).toBe(SexType.Female);
  const last = (words: string[]) => words.at(-1)!;
  expect(NameConfiger.randomName(SexType.Male)).toBe(last(NickNameLib.name) + last(NickNameLib.male));
  expect(NameConfiger.randomName(SexType.Female)).toBe(last(NickNameLib.name) + last(NickNameLib.female));
  random.mockReturnValue(0);
  expect(NameConfiger.randomSex()).toBe(SexType.Male);
  expect(NameConfiger.getType3()).toBe(NickNameLib.noun[0]! + NickNameLib.verb[0]);
  const nouns = NickNameLib.noun.splice(0);
  expect(NameConfiger.getType4()).toBe("");
  NickNameLib.noun.push(...nouns);
  random.mockRestore();
});
