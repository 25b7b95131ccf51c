/*
 * Supplies example arguments for `SingleArenaFightView`: two sides built by one helper, with equal
 * attributes but different numbers, names and careers.
 */
import { AppearanceType, FightAttrType } from "#game";

const ATTRIBUTES = {
  finalHp: 20_000,
  finalAttack: 2000,
  finalAttackSpeed: 10_000,
  attackCoefficient: 10_000,
};

const side = (number: number, name: string, careerId: number, mount: number, back: number) => ({
  ...{ side: number, name, combat: "48600", role: { id: number, level: 31, career: { careerId } } },
  attrs: Object.fromEntries(
    Object.entries({ ...ATTRIBUTES, pvpReduce: 5000 }).map(([key, value]) => {
      // Attributes are keyed by their enum value, which is repeated as `id`, and values become
      // strings: `finalHp` gives an entry with the value "20000".
      const id = FightAttrType[key as keyof typeof FightAttrType];
      return [id, { id, value: `${value}` }];
    }),
  ),
  useAppearance: Object.fromEntries(
    [
      [AppearanceType.Career, careerId],
      [AppearanceType.Mount, mount],
      [AppearanceType.Back, back],
    ].map(([type, useId]) => [type, { type, useId }]),
  ),
});

export default {
  SingleArenaFightView: {
    args: () => ({
      battleInfo: { battleInfos: { 1: side(1, "云游客", 1110, 0, 0), 2: side(2, "饮火", 1210, 0, 0) } },
    }),
    strip: { frames: 12, every: 0.5 },
  },
} satisfies Examples;
