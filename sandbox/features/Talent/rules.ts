import {
  did,
  GamePlayType,
  grant,
  memory,
  type Player,
  pay,
  refuse,
  requireOpen,
  rules,
  scaled,
  summed,
} from "#rules";

const talents = memory("Talent", () => ({ talentData: {} as Record<number, Records["TalentRecord"]> }));

const levelOf = (player: Player, id: number) => talents(player).talentData[id]?.level ?? 0;
const isFull = (player: Player, id: number) => levelOf(player, id) >= player.row("t_TalentAttr", id).levelMax;

const learnt = (player: Player) =>
  Object.values(talents(player).talentData).map(({ id, level }) => ({
    ...player.row("t_TalentAttr", id),
    level,
  }));

export default rules({
  Login_PlayerDataEx: (player) => ({ talent: talents(player) }),

  Talent_LevelUp(player, { id }) {
    const { type, lock, cost } = player.tables.t_TalentAttr[id] ?? refuse("Talent_TalentNotExist");
    requireOpen(player, type === 1 ? "Talent" : "Talent_High", "Talent_TalentNotOpen");
    if (!lock.every((other) => isFull(player, other))) refuse("Talent_TalentNotUnlock");
    if (isFull(player, id)) refuse("Talent_TalentMaxLevel");
    pay(player, cost, "Talent_LevelUp");
    did(player, "GamePlayJoin", 1, GamePlayType.Talent);
    return { talent: (talents(player).talentData[id] = { id, level: levelOf(player, id) + 1 }) };
  },

  Talent_ResetTalent(player, { type }) {
    const tree = learnt(player).filter((talent) => talent.type === type);
    if (tree.length === 0) refuse("Talent_NoTalentReset");
    pay(player, player.row("t_TalentConst", 0).resetCost, "Talent_Reset");
    grant(player, summed(tree.flatMap(({ cost, level }) => scaled(cost, level))), "Talent_Reset");
    for (const { talentId } of tree) delete talents(player).talentData[talentId];
    return {};
  },

  attributes: (player) =>
    Object.values(talents(player).talentData).map(({ id, level }) => {
      const { initialAtt, levelAdd } = player.row("t_TalentAttr", id);
      return { id: initialAtt[0].id, value: initialAtt[0].value + levelAdd[0].value * (level - 1) };
    }),

  prepare(player, { chapter }) {
    for (const { talentId: id, levelMax: level, onTime } of player.rows("t_TalentAttr"))
      if (onTime <= chapter) talents(player).talentData[id] = { id, level };
  },
});
