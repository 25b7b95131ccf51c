import { CopyType } from "../../../../src/GamePackage/Configs/GameDefType/CopyType";
import { SummonType } from "../../../../src/GamePackage/Configs/GameDefType/SummonType";
import { Video } from "../../../../src/GamePackage/Game/Consts/Video";
import { copies } from "../../Copy/copies";

/** The video that a window offers, named as when it is watched. */
const offers = (kind: Video, id = 1) => ({ adId: `${kind}_${id}` });

/** The operators learn how many see the offer of a video, beside how many watch it. Most windows offer one. */
export default {
  SummonView: { 1: offers(Video.Summon, SummonType.Skill) },
  ResearchView: { 1: offers(Video.Research) },
  CopyEnterView: Object.fromEntries(copies.map(({ id }) => [id, offers(Video.CopyTicket, id)])),
  CopyTrialEnterView: { 1: offers(Video.CopyTicket, CopyType.Copy4) },
  PlayerUpgradeView: { 1: offers(Video.HeroPills) },
  DailyTaskView: { 1: offers(Video.DailyTask) },
  HangUpView: { 1: offers(Video.IdleIncome) },
  OfflineHangView: { 1: offers(Video.IdleIncome) },
  BlessView: { 1: offers(Video.Blessing) },
  EmailView: { 1: offers(Video.Mail) },
};
