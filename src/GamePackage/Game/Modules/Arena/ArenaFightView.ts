/*
 * Runs the window of one ladder duel, with helper icons for both sides and the treasures banned on
 * the ladder. The static parts are drawn first from the battle's data and the config tables; then
 * the inherited `duel` gets the frame and the battle class, and a callback on the battle object
 * keeps the helper icons up to date. When the battle ends, the outcome goes through
 * `reportRankedDuel` to `ArenaModel`, and the server's reply leads on to the result window.
 */
import { DynamicConfigData, ItemConfiger, ModelManager, RankType, RollTips } from "#game";
import { BattleAssistHeroState } from "../Battle/Const/enums";
import { BattleArena } from "../Battle/Duel/BattleArena";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { duelWindowOf } from "../Battle/Duel/DuelWindow";
import { treasureDescription, treasureIcon } from "../Collection/treasureTexts";
import { reportRankedDuel } from "./ArenaResultView";

const SIDES = [1, 2] as const;
const PLACES = [1, 2, 3, 4, 5] as const;
const STRIKING_SCALE = 1.3;

const STATES = {
  [BattleAssistHeroState.Stand]: "waiting",
  [BattleAssistHeroState.UseSkill]: "striking",
  [BattleAssistHeroState.SkillCD]: "resting",
} as const;

/** A duel on the cross-server ladder, in which more heroes help from the side. */
export class ArenaFightView extends duelWindowOf("Arena/ArenaFightView") {
  override _initUI() {
    const { arena_desc12, common_tips, help_ArenaTeamDesc } = DynamicConfigData.Desc;
    this.ui.txt_desc.text = arena_desc12;
    this.ui.btn_hint.addClickListener(() => RollTips.showHelp(common_tips, help_ArenaTeamDesc));
    this.drawHelpers();
    this.drawBannedTreasures();
    this.duel(this.ui.frame, BattleArena);
    // The check also narrows the type, so that the callback can be set. Until it is first called,
    // the icons look as `drawHelpers` left them.
    if (this.paramObj instanceof BattleArena)
      this.paramObj.showAssistHero = (camp, pos, state, elapsed, total) => {
        const icon = this.iconOf(camp === SIDES[0] ? 1 : 2, pos as (typeof PLACES)[number]);
        const isStriking = state === BattleAssistHeroState.UseSkill;
        icon.setPages({ state: STATES[state] });
        icon.setScale(isStriking ? STRIKING_SCALE : 1, isStriking ? STRIKING_SCALE : 1);
        // A total of 0 would give the bar an empty range, so the maximum is at least 1.
        icon.ui.pb_cd.max = Math.max(1, total);
        // The bar shows the time that remains: with 3 of 8 elapsed it stands at 5, and it runs
        // down to 0.
        icon.ui.pb_cd.value = total - elapsed;
      };
  }

  private iconOf(side: (typeof SIDES)[number], pos: (typeof PLACES)[number]) {
    return this.ui[`com_${side}_${pos}`];
  }

  private drawHelpers() {
    const { ArenaModel } = ModelManager;
    for (const side of SIDES)
      for (const pos of PLACES) {
        const icon = this.iconOf(side, pos);
        // A side may have no helpers or gaps between them; the id is then 0, which hides the icon.
        const heroId = this._args.battleInfo.battleInfos[side]?.assist?.[pos]?.role.id ?? 0;
        icon.visible = heroId > 0;
        // Helper places are one behind line-up slots, because slot 1 holds the fighter: helper 1
        // is slot 2, helper 5 is slot 6.
        icon.setPages({ lockCtrl: ArenaModel.isSlotOpen(pos + 1) ? "open" : "locked" });
        icon.ui.loader_icon.url = ItemConfiger.getItemIconByCode(DynamicConfigData.t_Hero[heroId]?.itemId);
      }
  }

  private drawBannedTreasures() {
    const { t_ArenaConst, t_CollectionSkill, Desc } = DynamicConfigData;
    const { banSkillItem1, banSkillItem2, banSkillItem3 } = this.ui;
    const banned = t_ArenaConst[0].collectionId;
    for (const [i, item] of [banSkillItem1, banSkillItem2, banSkillItem3].entries()) {
      const treasure = t_CollectionSkill[banned[i] ?? 0];
      // With two banned treasures, the third item has index 2 and is hidden.
      item.visible = i < banned.length;
      if (!treasure) continue;
      item.icon = treasureIcon(treasure);
      item.title = `${Desc.arena_collection}:${treasure.name}`;
      // Level 0 counts as 1, so a treasure the player hasn't collected is described at its first
      // level.
      const level = ModelManager.CollectionModel.getCollectLevel(treasure.id) || 1;
      item.addClickListener(() => RollTips.showTips(treasureDescription(treasure, level), item));
    }
  }

  /**
   * Despite the name, the duel may be lost: `outcome.win` decides what is reported.
   */
  battle_onAreanBattleWin(_event: string, outcome: DuelOutcome) {
    this.end(outcome, () =>
      reportRankedDuel(RankType.Arena, outcome.win, (onPaid) =>
        ModelManager.ArenaModel.reqEndChallenge(outcome, onPaid),
      ),
    );
  }
}
