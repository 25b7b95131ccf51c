/** For the player's talents and the guild's. */
import {
  grant,
  mergeAmounts,
  multiplyAmounts,
  type Player,
  pay,
  type ResourceAmount,
  refuse,
  storedState,
} from "#rules";

interface Kind {
  /** Prefix of the error codes. */
  name: "Talent" | "Guild";
  table: "t_TalentAttr" | "t_FactionGiftAtt";
  fee(player: Player): readonly ResourceAmount[];
  /** Throws an error if the player can't use this tree. */
  check(player: Player, tree: number): void;
}

export function talentLearning({ name, table, fee, check }: Kind) {
  // The two kinds keep their levels under separate keys, so a reset of one can't touch the other.
  const talents = storedState(name === "Talent" ? "Talent" : "GuildScience", () => ({
    talentData: {} as Record<number, Records["TalentRecord"]>,
  }));
  const rowOf = (player: Player, id: number) => player.row(table, id);
  // A talent without a record has level 0; `reset` relies on this when it deletes records.
  const levelOf = (player: Player, id: number) => talents(player).talentData[id]?.level ?? 0;
  const isFull = (player: Player, id: number) => levelOf(player, id) >= rowOf(player, id).levelMax;
  const reasons =
    name === "Talent"
      ? ({ rise: "Talent_LevelUp", reset: "Talent_Reset" } as const)
      : ({ rise: "Guild_TalentLevelUp", reset: "Guild_ResetTalent" } as const);

  return {
    talents,

    raise(player: Player, id: number) {
      // Looks the id up directly, so that an unknown one from a request ends in this kind's own
      // error code.
      const { type, lock, cost } = player.tables[table][id] ?? refuse(`${name}_TalentNotExist`);
      check(player, type);
      // Every talent in `lock` must be at its highest level. An empty list locks nothing.
      if (!lock.every((other) => isFull(player, other))) refuse(`${name}_TalentNotUnlock`);
      if (isFull(player, id)) refuse(`${name}_TalentMaxLevel`);
      // Paid only after all checks, and before the level is stored.
      pay(player, cost, reasons.rise);
      return (talents(player).talentData[id] = { id, level: levelOf(player, id) + 1 });
    },

    reset(player: Player, tree: number) {
      const learnt = Object.values(talents(player).talentData)
        .map(({ id, level }) => ({ ...rowOf(player, id), level }))
        .filter(({ type }) => type === tree);
      if (learnt.length === 0) refuse(`${name}_NoTalentReset`);
      pay(player, fee(player), reasons.reset);
      // Returns the full cost of each level: at level 3 that is three times `cost`, just what
      // three calls of `raise` took. This holds only while all levels of a talent cost the same.
      grant(
        player,
        mergeAmounts(learnt.flatMap(({ cost, level }) => multiplyAmounts(cost, level))),
        reasons.reset,
      );
      // Last, because the refund is worked out from these levels.
      for (const { talentId } of learnt) delete talents(player).talentData[talentId];
    },

    attributes: (player: Player) =>
      Object.values(talents(player).talentData).map(({ id, level }) => {
        // Level 1 gives the initial value alone, hence `level - 1`: level 3 adds `levelAdd` twice.
        const { initialAtt, levelAdd } = rowOf(player, id);
        return { id: initialAtt[0].id, value: initialAtt[0].value + levelAdd[0].value * (level - 1) };
      }),

    /** For ready-made players and bots with normal progress. */
    prepare(player: Player, chapter: number) {
      // Sets talents straight to their highest level, without payment or checks.
      for (const { talentId: id, levelMax: level, onTime } of player.rows(table))
        if (onTime <= chapter) talents(player).talentData[id] = { id, level };
    },
  };
}
