import { CopyType } from "../../../../src/GamePackage/Configs/GameDefType/CopyType";
import { SummonType } from "../../../../src/GamePackage/Configs/GameDefType/SummonType";
import { VideoPurpose } from "../../../../src/GamePackage/Game/Consts/VideoPurpose";
import { copies } from "../../Copy/dungeons";

/** In the same form as the ids of watched videos. */
const offers = (kind: VideoPurpose, id = 1) => ({ adId: `${kind}_${id}` });

/** Windows that offer videos. The client reports when one is opened. */
export default {
  SummonView: { 1: offers(VideoPurpose.Summon, SummonType.Skill) },
  ResearchView: { 1: offers(VideoPurpose.Research) },
  CopyEnterView: Object.fromEntries(copies.map(({ id }) => [id, offers(VideoPurpose.CopyTicket, id)])),
  CopyTrialEnterView: { 1: offers(VideoPurpose.CopyTicket, CopyType.Copy4) },
  PlayerUpgradeView: { 1: offers(VideoPurpose.HeroPills) },
  DailyTaskView: { 1: offers(VideoPurpose.DailyTask) },
  HangUpView: { 1: offers(VideoPurpose.IdleIncome) },
  OfflineHangView: { 1: offers(VideoPurpose.IdleIncome) },
  BlessView: { 1: offers(VideoPurpose.Blessing) },
  EmailView: { 1: offers(VideoPurpose.Mail) },
};
