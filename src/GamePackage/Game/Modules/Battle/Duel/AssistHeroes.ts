/*
 * Lets assisting heroes strike whenever their cooldown has passed, and reports what each is doing.
 * The constructor collects the helpers of both sides in one list; after that, each call of
 * `update` first tries the strikes that are due and then reports every helper's state. Both steps
 * share `struckAt` and `readyAt`, which `strike` moves forward.
 */
import { DynamicConfigData } from "#game";
import { BattleAssistHeroState, BattleCampType } from "../Const/enums";
import { entriesOf, type ReportSide } from "../Const/playerFightData";
import type { BattleScene } from "../Scene/BattleScene";
import { skillRow } from "../Skill/skillRows";

const { Left, Right } = BattleCampType;
const { Stand, UseSkill, SkillCD } = BattleAssistHeroState;

/** How long an assisting hero is shown attacking. */
const STRIKE_MS = 800;

interface Helper {
  camp: BattleCampType.Left | BattleCampType.Right;
  pos: number;
  heroId: number;
  skillId: number;
  /** In milliseconds of battle time. */
  struckAt?: number;
  /**
   * Starts as the time from `firstStrike`; each strike then moves it past the attack and the
   * cooldown.
   */
  readyAt: number;
}

/** They don't stand on the field: each has one skill, which their side's hero casts. */
export class AssistHeroes {
  private readonly all: Helper[];

  constructor(
    private readonly scene: BattleScene,
    sides: { [Left]: ReportSide; [Right]: ReportSide },
    firstStrike: (pos: number) => number,
  ) {
    this.all = ([Left, Right] as const).flatMap((camp) =>
      entriesOf(sides[camp].assist).flatMap(({ pos, role: { id: heroId } }) => {
        // Heroes without an assist skill are left out, so they are never reported either.
        const skillId = DynamicConfigData.t_Hero[heroId]?.assistSkill;
        return skillId ? { camp, pos, heroId, skillId, readyAt: firstStrike(pos) } : [];
      }),
    );
  }

  update() {
    const { battleUtil, battleParam } = this.scene;
    const now = battleUtil.getRunTimeMs();
    for (const helper of this.all) {
      const { camp, pos, heroId, skillId } = helper;
      if (now >= helper.readyAt && !battleUtil.isGameEnd) this.strike(helper, now);
      // Recovers the cooldown from the two times. Struck at 10000 with a cooldown of 5000,
      // `readyAt` is 15800 and `rest` is 5000.
      const rest = helper.readyAt - (helper.struckAt ?? 0) - STRIKE_MS;
      // Before the first strike this is infinite, so the start of the battle isn't taken for an
      // attack.
      const since = now - (helper.struckAt ?? Number.NEGATIVE_INFINITY);
      const report = (state: BattleAssistHeroState, elapsed = 0, total = 0) =>
        battleParam.onUpdateAssistHeroSkillState(camp, pos, heroId, state, skillId, elapsed, total);
      if (since < STRIKE_MS) report(UseSkill, since, STRIKE_MS);
      else if (now < helper.readyAt && helper.struckAt !== undefined)
        report(SkillCD, since - STRIKE_MS, rest);
      else report(Stand);
    }
  }

  private strike(helper: Helper, now: number) {
    const { scene } = this;
    const { camp, pos, heroId, skillId } = helper;
    const duellist = scene.battleUtil.opposingHero(camp === Left ? Right : Left);
    const skill = skillRow(skillId);
    // The times stay unchanged here, so the next `update` tries again.
    if (!skill || !duellist?.isAlive || !duellist.targetObj) return;
    Object.assign(helper, { struckAt: now, readyAt: now + STRIKE_MS + skill.coolDown });
    scene.useSkill(duellist, skill, duellist.level);
    scene.battleParam.onBattleSkillSpeak(camp, pos, heroId, skillId);
  }
}
