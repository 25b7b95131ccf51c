/*
 * Turns the values attached to a chat message into a duel and draws it as a card with both names,
 * powers, career icons and the winner's side. A message that lacks its first or eighth value gives
 * no duel. A tap on the card plays the fight, through the parking model if the duel carries a
 * start state and through the arena model otherwise.
 */
import {
  binderOf,
  type ChatMessage,
  DynamicConfigData,
  displayName,
  MathUtil,
  ModelManager,
  PathConfiger,
} from "#game";

declare global {
  interface Binders {
    BattleShareChatItem: BattleShareChatItem;
  }
}

interface Side {
  name: string;
  combat: string;
  career: number;
}

export interface SharedDuel {
  recordId: string;
  left: Side;
  right: Side;
  isLeftWinner: boolean;
  /** Only for a duel for a parked mount: the defender's HP at the start, and each side's buff. */
  start?: { hp: number; buffs: (Records["ParkingBuffEntry"] | undefined)[] };
}

export function readDuel({ exInfo = [] }: ChatMessage): SharedDuel | undefined {
  const values = exInfo.map(({ data }) => data);
  // Values are matched by position, so their order must stay. All after hp are buff texts, where
  // "" becomes undefined but keeps its side's place: "500", "", "{}" gives 500 HP and the buffs
  // [undefined, {}]. With an HP of 0 or none there is no start.
  const [recordId, name1, name2, combat1, combat2, winner, career1, career2, hp, ...texts] = values;
  if (!recordId || career2 === undefined) return;
  return {
    recordId,
    left: { name: name1, combat: combat1, career: Number(career1) },
    right: { name: name2, combat: combat2, career: Number(career2) },
    isLeftWinner: winner === "1",
    start: Number(hp)
      ? { hp: Number(hp), buffs: texts.map((text) => (text ? JSON.parse(text) : undefined)) }
      : undefined,
  };
}

const careerIcon = (id: number) => PathConfiger.getCareerIcon(DynamicConfigData.t_Career[id]?.icon);

export class BattleShareChatItem extends binderOf("Chat/com_battleShareLeft", "Chat/com_battleShareRight") {
  setData({ recordId, left, right, isLeftWinner, start }: SharedDuel) {
    const card = this.ui.btn_item;
    const { ui } = card;
    ui.txt_nameLeft.text = displayName(left);
    ui.txt_nameRight.text = displayName(right);
    ui.txt_powerLeft.text = MathUtil.toShortBigStr(left.combat);
    ui.txt_powerRight.text = MathUtil.toShortBigStr(right.combat);
    ui.loader_Left.url = careerIcon(left.career);
    ui.loader_Right.url = careerIcon(right.career);
    card.setPages({ winner: isLeftWinner ? "left" : "right" });
    card.addClickListener(() => {
      if (start) ModelManager.ParkingModel.watch(recordId, start.hp, start.buffs);
      else ModelManager.ArenaModel.reqReplay(recordId);
    });
  }
}
