import { binderOf } from "#game";
import { createPart, type Part } from "#uikit";
import type { SkillRow } from "../skillRows";

const DRAW_ORDER = 99997;
const SHOUT = 1;

interface Bubble {
  part: Part<"BattleScene/SpeakCom">;
  /** Seconds until the bubble disappears. */
  totalTime: number;
}

/** Without a grade such as "·3重" or "·精", and with Chinese characters only. */
export const spokenName = (name: string) => name.replace(/·(\d+重|.$)/g, "").replace(/[^\u4e00-\u9fa5]/g, "");

/**
 * Speech bubbles with the names of the skills that a hero has just cast. The newest is at the edge; if the row is full,
 * the oldest disappears.
 */
export class SkillSpeakCom extends binderOf("BattleScene/SkillSpeakCom") {
  /** 1: from the left edge; -1: from the right one. */
  direction = 1;
  private readonly showList: Bubble[] = [];
  private readonly hideList: Bubble[] = [];

  override _initUI() {
    this.view.node.order = DRAW_ORDER;
  }

  override play(skill: SkillRow) {
    if (!this.view.node.activeInHierarchy) return;
    const bubble = this.hideList.shift() ?? {
      part: this.view.addChild(createPart("BattleScene/SpeakCom")),
      totalTime: 0,
    };
    const { part } = bubble;
    part.visible = true;
    part.setPages({ c1: skill.speakType === SHOUT ? "shout" : "murmur" });
    part.ui.lbl_name.text = spokenName(skill.skillName);
    part.ui.loader_bg.url = `ui://BattleScene/speak_rank_${skill.skillRank}`;
    part.setPosition(this.direction < 0 ? this.view.width - part.width : 0, 0);
    part.play("speak");
    bubble.totalTime = part.getTransition("speak")?.totalDuration ?? 0;
    this.showList.unshift(bubble);
    this.sort();
    if (this.showList.length * part.width > this.view.width) this.hide(this.showList.length - 1);
  }

  /** Bubbles stay equally long at every battle speed. */
  loop(dt: number, speed: number) {
    for (const [index, bubble] of this.showList.entries()) {
      bubble.totalTime -= dt / speed;
      if (bubble.totalTime < 0) return this.hide(index);
    }
  }

  sort() {
    for (const [index, { part }] of this.showList.entries()) {
      const before = this.showList[index - 1]?.part;
      if (before) part.x = before.x + this.direction * before.width;
    }
  }

  private hide(place: number) {
    const [bubble] = this.showList.splice(place, 1);
    bubble.part.visible = false;
    this.hideList.push(bubble);
  }
}
