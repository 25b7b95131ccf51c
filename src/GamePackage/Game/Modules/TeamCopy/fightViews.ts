/*
 * Runs the team fight on screen and then shows its result. TeamCopyFightView starts the battle
 * from the data in the start message, keeps the lane lights and the gate's defence up to date, and
 * reports the outcome once. After a win it opens TeamCopySucessView with values collected before
 * it closes, so the result doesn't depend on what the model holds later. Closing the fight before
 * it has ended counts as a loss and leaves the team.
 */
import { StringUtil, ViewManager, withDesign } from "#core";
import {
  BindManager,
  CopyType,
  clamp,
  DynamicConfigData,
  ModelManager,
  RelationshipType,
  Reveal,
  type RewardEntry,
  rewardsToShow,
  showRewardCell,
} from "#game";
import type { FightEnding } from "../Battle/BattleParam";
import { FightWindow } from "../Battle/FightWindow";
import { resultWindowOf } from "../Battle/ResultWindow";
import { BattleTeamCopy } from "./BattleTeamCopy";
import { drawMember } from "./drawTeamMember";
import type { TeamBattleScene } from "./TeamBattleScene";
import { defenceLoss, type Member } from "./TeamCopyModel";

const DEFENCE_COLOR = "#48BC8A";
const VICTOR_SCALE = 0.42;
/** Seconds. */
const FIGURE_INTERVAL = 0.06;
/** Colours of a lane's light. */
const [HELD, LOST] = ["#5FD0B0", "#F2603A"];
/** A lane's light fades out in steps of this many UI units. */
const FADE = 26;
/** In the gate's beam when its defence is used up. */
const CRACKS = 4;
/**
 * A lane's light approaches its new length in steps: seconds between two steps, and the share of the remaining
 * difference that each step covers.
 */
const [LIGHT_INTERVAL, LIGHT_STEP] = [0.05, 0.2];

/**
 * The template receives the colour first, then the remaining and the full defence.
 */
function defenceText() {
  const { Team_Copy_Defense_Tips } = DynamicConfigData.Desc;
  return StringUtil.format(
    Team_Copy_Defense_Tips,
    DEFENCE_COLOR,
    ...ModelManager.TeamCopyModel.getDefenseInfo(),
  );
}

/** Each player reports the result, which is the same for all who stay until the end. */
export class TeamCopyFightView extends withDesign(FightWindow, "TeamCopy/TeamCopyFightView") {
  declare _args: Pushes["Team_NotifyStartFight"];
  protected override backgroundPath = "UI/TeamCopy/team_battle.png";
  /**
   * Set once the result has been reported, so that _exit doesn't report a loss on top of it.
   */
  private isOver = false;

  override _initUI() {
    const { battleInfo, level } = this._args;
    this.ui.txt_copyName.text = `${DynamicConfigData.t_CopyConst[CopyType.TeamTD].name} ${level}`;
    this.showDefence();
    this.fight(this.ui, (scene) =>
      new BattleTeamCopy(scene, this.view).setCopyData(level).setTeamData(battleInfo.battleInfos),
    );
  }

  protected override bindScene(stage: Parameters<FightWindow["bindScene"]>[0]): TeamBattleScene {
    const scene = BindManager.bindTeamBattle(stage);
    scene.ownRing = this.ui.ownRing;
    // Repeats for as long as the fight is shown, because the lights only approach their targets
    // bit by bit.
    this.schedule(() => this.colorLanes(scene), LIGHT_INTERVAL);
    return scene;
  }

  private colorLanes(scene: TeamBattleScene) {
    const { way0, way1, way2 } = this.ui.ways.ui;
    for (const [lane, laneLight] of [way0, way1, way2].entries()) {
      const { isHeld, front } = scene.laneStateOf(lane);
      for (const [step, light] of Object.values(laneLight.ui).entries()) {
        light.color = isHeld ? HELD : LOST;
        // With front 100, width 200 and step 1, the target is (100 - 26) / 200 = 0.37. A light at
        // 0 goes to 0.074, then to about 0.133. The lower bound of 0 keeps the later steps from
        // getting a negative target when the front is short.
        light.fillAmount +=
          LIGHT_STEP * (Math.max(0, front - step * FADE) / laneLight.width - light.fillAmount);
      }
    }
  }

  private showDefence() {
    const [left, full] = ModelManager.TeamCopyModel.getDefenseInfo();
    this.ui.txt_defense.text = defenceText();
    // With 17 of 20 left, 4 * 0.15 = 0.6 is rounded up to 1, so even a small loss shows a crack;
    // with nothing left there are 4. A full defence of 0 would mean dividing by zero, so it gives
    // no cracks.
    this.ui.beam.setPages({ cracks: full ? clamp(Math.ceil(CRACKS * (1 - left / full)), 0, CRACKS) : 0 });
  }

  TeamCopy_Monster_CutDefense(_event: string, isBoss: boolean) {
    // Reads the remaining defence from the model, so the model has to be up to date when this
    // event arrives.
    this.showDefence();
    const { ways, loss } = this.ui;
    loss.ui.txt_loss.text = `-${defenceLoss(isBoss)}`;
    ways.play("struck");
    loss.play("struck");
    this.view.play("struck");
  }

  battle_onCopyBattleWin(_event: string, ending: FightEnding) {
    // Endings that don't belong to this window's fight are ignored.
    if (!this.isOwn(ending)) return;
    // Taken now, because the result window opens only when the answer arrives, and by then this
    // window has closed and the model may have changed.
    const { fighters: memberInfos, defense: left } = ModelManager.TeamCopyModel;
    this.isOver = true;
    const defence = defenceText();
    ModelManager.TeamCopyModel.reqEndFight(true, (reward) =>
      ViewManager.open("TeamCopySucessView", { reward, memberInfos, defence, left }),
    );
    this.closeView();
  }

  battle_onCopyBattleLose(_event: string, ending: FightEnding) {
    if (!this.isOwn(ending)) return;
    // Has to precede closeView, or _exit would report the loss a second time and also leave the
    // team.
    this.isOver = true;
    ModelManager.TeamCopyModel.reqEndFight(false);
    ViewManager.open("CopyFailedView");
    this.closeView();
  }

  override _exit() {
    // A fight that is given up is reported as lost, and the player leaves the team. After a
    // reported result neither request is sent.
    if (this.isOver || !ViewManager.hadEnterGame) return;
    ModelManager.TeamCopyModel.reqEndFight(false);
    ModelManager.TeamCopyModel.reqLeave();
  }
}

export class TeamCopySucessView extends resultWindowOf("TeamCopy/TeamCopySucessView") {
  declare _args: {
    reward: readonly RewardEntry[];
    memberInfos: readonly (Member | undefined)[];
    defence: string;
    left: number;
  };
  private reveal?: Reveal;

  override _initUI() {
    const { frame, list_item, more, txt_subDefense, txt_rewardAdd, btn_ok } = this.ui;
    const { defence, left } = this._args;
    // The bonus row is looked up by the remaining defence. Without a row the text stays empty,
    // while a bonus of 0 would still be shown.
    const { add } = DynamicConfigData.t_TeamCopy[left] ?? {};
    txt_subDefense.text = defence;
    txt_rewardAdd.text =
      add === undefined ? "" : StringUtil.format(DynamicConfigData.Desc.Team_Copy_canGetNum, add);
    // One by one, because all figures together would take longer than a frame.
    for (const [index, member] of this.victors.entries())
      this.scheduleOnce(() => this.drawVictor(index, member), index * FIGURE_INTERVAL);
    btn_ok.addClickListener(() => this.closeView());
    list_item.setArrow({ rightArrow: more });
    this.showReward();
    this.playOutcome(frame);
  }

  /** The player comes first: in the middle, where the frame's laurel would cover the "add friend" button. */
  private get victors() {
    const { userid } = ModelManager.PlayerModel;
    // Gives 0 for the player and 1 for anybody else, empty seats included. The sort is stable, so
    // the others keep their order, and toSorted leaves the arguments untouched.
    const isOther = (member?: Member) => Number(member?.miniPlayer.playerId !== userid);
    return this._args.memberInfos.toSorted((a, b) => isOther(a) - isOther(b));
  }

  /**
   * Runs 0, 0.06 and 0.12 seconds after the window opens for the places 0, 1 and 2.
   */
  private drawVictor(place: number, member?: Member) {
    const { player0, player1, player2 } = this.ui;
    const { ui } = [player0, player1, player2][place]!;
    const { playerId = 0, serverId = 0 } = member?.miniPlayer ?? {};
    const { FriendModel, PlayerModel } = ModelManager;
    drawMember(ui, member, VICTOR_SCALE);
    // Bots have negative ids and an empty seat has 0, so neither can be added, nor can the player
    // or an existing friend.
    ui.btn_add.visible =
      playerId > 0 && playerId !== PlayerModel.userid && !FriendModel.getPlayerInfo(playerId);
    ui.btn_add.addClickListener(() =>
      FriendModel.reqAddOrDelete(true, RelationshipType.ApplyFriend, { playerId, serverId }),
    );
  }

  private showReward() {
    const { list_item } = this.ui;
    const reward = rewardsToShow(this._args.reward);
    // Kept in the field as well, so that _exit can stop a reveal that is still running.
    const reveal = (this.reveal = new Reveal(list_item));
    reveal.start(reward.length, () =>
      list_item.fill(reward, (cell, entry, index) => reveal.cell(cell, index, showRewardCell(cell, entry))),
    );
  }

  override _exit() {
    this.reveal?.stop();
  }
}
