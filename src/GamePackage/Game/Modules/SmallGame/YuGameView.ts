/*
 * Runs a puzzle in which the player turns tiles to lead water from a spring to the sea before the
 * time is up. A tap changes `yuData` first; showWater() then colours the tiles that the water
 * reaches and sends the boat after it through sail(). When the river is complete, the clock stops
 * and the win is reported at once, while the celebration waits for the boat. If the time runs out,
 * the player may start another attempt, for which resetUi() deals a new board to the same tiles.
 */
import { StringUtil, ViewManager } from "#core";
import { Tween, tween } from "#engine";
import { Alert, ConstConfiger, DynamicConfigData, RollTips } from "#game";
import { createPart, type Part } from "#uikit";
import { randomBelow } from "./CardGame";
import { _blockType, _riverBlockType, type Block, COLUMNS, YuData } from "./riverPuzzle";
import { smallGameOf } from "./SmallGameWindow";

const TILE = 160;
const TILES = 20;
/** Seconds for each attempt. */
const LIMIT = 120;
/** Seconds per tile. */
const TIME = { turn: 0.12, flow: 0.05, sail: 0.5 };

/** The river puzzle. `YuData` has the rules. */
export class YuGameView extends smallGameOf("YuGame/YuGameView") {
  protected override backgroundPath = "Bg/smallgame1002.jpg";
  readonly yuData = new YuData(randomBelow);
  readonly tiles: Part<"YuGame/RiverTile">[] = [];
  private leftTime = LIMIT;
  /** The tiles from the spring to the boat, including both between which it is sailing. */
  private boatPath: number[] = [];

  override _initUI() {
    const { bg, board, btn_close, levelPill } = this.ui;
    const { smallGame_level } = DynamicConfigData.Desc;
    bg.url = this.backgroundPath;
    levelPill.ui.txt_level.text = StringUtil.format(smallGame_level, this.model.getCurLv());
    btn_close.addClickListener(() => this.openEnterView());
    for (let index = 0; index < TILES; index++) {
      const tile = board.ui.list_cell.addChild(createPart("YuGame/RiverTile"));
      // Row by row: index COLUMNS begins the second row at (0, 160).
      tile.setPosition((index % COLUMNS) * TILE, Math.floor(index / COLUMNS) * TILE);
      tile.addClickListener(() => this.turnTile(index));
      this.tiles.push(tile);
    }
    this.resetUi();
  }

  private get boat() {
    return this.ui.board.ui.boat;
  }

  /** Starts an attempt. */
  private resetUi() {
    const { FloodControl, FloodControlLevel } = DynamicConfigData;
    const { yuData } = this;
    // Lists each type as often as its weight says. Weights of 3 and 1 give four entries, so the
    // first type is drawn three times out of four.
    const types = Object.values(FloodControl).flatMap(({ type, weight }) => Array<number>(weight).fill(type));
    // A setting of 0 also becomes 2.
    const fixed = ConstConfiger.getValueByKey("YuCombatRiverNotRotateNum") || 2;
    yuData.YuCRCreateLevelData(FloodControlLevel[types[randomBelow(types.length)]], fixed);
    for (const block of yuData.blockList) this.drawTile(block);
    // The path always begins with the spring. sail() relies on it to find at least one shared
    // tile.
    this.boatPath = [yuData.start];
    Tween.stopTarget(this.boat);
    this.boat.setPosition(...placeOf(yuData.start));
    this.leftTime = LIMIT;
    this.showTime();
    // The tick was unscheduled when the last attempt ran out of time.
    this.schedule(this.tick, 1);
    this.showWater();
  }

  private showTime() {
    const { smallGame_seconds } = DynamicConfigData.Desc;
    this.ui.clock.ui.lbl_time.text = StringUtil.format(smallGame_seconds, this.leftTime);
  }

  /**
   * A property and not a method, so that schedule() and unschedule() get the same bound function.
   */
  private readonly tick = () => {
    // The time stands still while the connection is lost.
    if (ViewManager.isConnectionLost) return;
    this.leftTime--;
    this.showTime();
    if (this.leftTime > 0) return;
    // Otherwise the next tick would go below zero and ask again.
    this.unschedule(this.tick);
    const { common_exit, SG_YuCombatRiver_Info_16, SG_YuCombatRiver_Info_25 } = DynamicConfigData.Desc;
    Alert.show({
      about: this,
      text: SG_YuCombatRiver_Info_25,
      type: "yes_no",
      noClose: "yes",
      lock: true,
      yesText: SG_YuCombatRiver_Info_16,
      noText: common_exit,
      onYes: this.whileOpen(() => this.resetUi()),
      onNo: this.whileOpen(() => this.openEnterView()),
    });
  };

  private turnTile(index: number) {
    const { yuData } = this;
    // Once the river is complete, the win has been reported, so the board must not change. Nor may
    // it change while the player is asked about another attempt.
    if (yuData.isConnect || this.leftTime <= 0) return;
    const block = yuData.blockList[index];
    if (!block.canRotate) return RollTips.show(refusalOf(block));
    yuData.YuCRChangeBlockAngle(index);
    const { channel } = this.tiles[index].ui;
    // Always clockwise, even if the tile is still turning after an earlier tap.
    const rotation = Math.floor(channel.rotation / 360) * 360 + block.angle;
    // From 270 to an angle of 0 the goal is 360, not a turn back. If a tap comes at 400, on the
    // way to 450, an angle of 180 gives 360 + 180 = 540.
    const goal = rotation <= channel.rotation ? rotation + 360 : rotation;
    Tween.stopTarget(channel);
    tween(channel).to(TIME.turn, { rotation: goal }, "quadOut").start();
    this.showWater();
  }

  private drawTile({ index, angle, blockType, canRotate, riverBlockType }: Block) {
    const { channel, land } = this.tiles[index].ui;
    // Types missing from the table get soil and a course by their shape. Meadow and mountain have
    // no course, so they carry no water.
    const [ground, course = ""] = TILE_PICTURES[blockType] ?? [
      "soil",
      riverBlockType === _riverBlockType.Line ? "line" : "bend",
    ];
    const isPinned = course !== "" && !canRotate;
    this.tiles[index].setPages({ pinCtrl: isPinned ? "pinned" : "loose" });
    // Varies the ground among three pictures: index 4 gets the second, index 5 the third.
    land.url = `ui://YuGame/${ground}_${1 + (index % 3)}`;
    channel.ui.dry.url = course && `ui://YuGame/dry_${course}`;
    channel.ui.wet.url = course && `ui://YuGame/wet_${course}`;
    // A turn still running from the last attempt would overwrite the new direction.
    Tween.stopTarget(channel);
    // The pictures of spring and sea already have the right direction.
    channel.rotation = course === "line" || course === "bend" ? angle : 0;
  }

  /** Tile by tile. The boat follows the water. */
  private showWater() {
    const { yuData, tiles } = this;
    // In the order in which the water flows, so a tile's place sets its delay.
    const chain = [yuData.start, ...yuData.curIndexList];
    for (const [index, tile] of tiles.entries()) {
      // Place 4 starts to fill after 4 * 0.05 = 0.2 seconds. Tiles outside the river get -1 and
      // dry at once.
      const place = chain.indexOf(index);
      const wet = tile.ui.channel.ui.wet;
      // A fill that is still waiting would otherwise wet a tile that has just been cut off.
      Tween.stopTarget(wet);
      if (place < 0) wet.alpha = 0;
      else
        tween(wet)
          .delay(place * TIME.flow)
          .to(TIME.flow, { alpha: 1 })
          .start();
    }
    if (yuData.isConnect) {
      // The player may leave before the boat arrives.
      this.unschedule(this.tick);
      // Sent once per river, as turnTile() refuses further turns.
      this.model.ReqSmallGamePass();
    }
    this.sail(chain);
  }

  /** The boat first sails back to the last tile that its path and the river's new course share. */
  private sail(chain: readonly number[]) {
    const { boat, boatPath } = this;
    // Also finds a river that has become shorter, since `chain[i]` is then undefined. -1 means
    // that the river still contains the boat's whole path.
    const firstDifference = boatPath.findIndex((index, i) => chain[i] !== index);
    const common = firstDifference < 0 ? boatPath.length : firstDifference;
    Tween.stopTarget(boat);
    const moves = tween(boat);
    // All moves are planned before the first one starts, so the start of each must be tracked
    // here; `boat.x` doesn't change meanwhile.
    let from = [boat.x, boat.y];
    const sailTo = (index: number) => {
      const [x, y] = placeOf(index);
      // Time grows with distance, which keeps the speed even: half a tile takes 0.25 seconds.
      moves.to((TIME.sail * Math.hypot(x - from[0], y - from[1])) / TILE, { x, y }, "linear");
      from = [x, y];
    };
    // With a path of 0, 1, 2, 3 and a new course 0, 1, 5, two tiles are shared. The boat sails
    // back to 2 and then 1, dropping 3 and 2 from its path, and then on to 5. The slice is a copy,
    // so the later pops don't disturb this loop.
    for (const index of boatPath.slice(common - 1, -1).reverse()) {
      sailTo(index);
      // A tile leaves the path after the boat has sailed back from it, but joins it before the
      // boat sets out. So a new tap in mid-voyage finds both neighbouring tiles in the path.
      moves.call(() => void boatPath.pop());
    }
    // The boat may still be on the way to this tile.
    sailTo(boatPath[common - 1]);
    for (const index of chain.slice(common)) {
      moves.call(() => void boatPath.push(index));
      sailTo(index);
    }
    const { SG_YuCombatRiver_Info_26 } = DynamicConfigData.Desc;
    const arrive = () => this.celebrateWin(SG_YuCombatRiver_Info_26, this.ui.petalLoader);
    // Queued behind the last move, so a river that doesn't reach the sea ends without a
    // celebration.
    if (this.yuData.isConnect) moves.call(this.whileOpen(arrive));
    moves.start();
  }
}

/** All other tiles are ordinary river tiles. */
const TILE_PICTURES: { [Type in _blockType]?: [ground: string, course?: string] } = {
  [_blockType.Empty]: ["meadow"],
  [_blockType.Mountain]: ["mountain"],
  [_blockType.RiverStart]: ["soil", "spring"],
  [_blockType.RiverEnd]: ["soil", "sea"],
};

/**
 * The middle of the tile, because the boat is placed by its centre: index 0 gives (80, 80). The
 * tiles themselves are placed by their corner.
 */
const placeOf = (index: number): [number, number] => [
  ((index % COLUMNS) + 0.5) * TILE,
  (Math.floor(index / COLUMNS) + 0.5) * TILE,
];

/**
 * Spring and sea have their own messages. Meadow, mountain and pinned river tiles share the third.
 */
function refusalOf({ blockType }: Block) {
  const { SG_YuCombatRiver_Info_1, SG_YuCombatRiver_Info_4, SG_YuCombatRiver_Info_13 } =
    DynamicConfigData.Desc;
  if (blockType === _blockType.RiverStart) return SG_YuCombatRiver_Info_4;
  return blockType === _blockType.RiverEnd ? SG_YuCombatRiver_Info_13 : SG_YuCombatRiver_Info_1;
}
