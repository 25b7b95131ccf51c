import {
  ActivityType,
  grant,
  type Player,
  refuse,
  requireOpen,
  rules,
  showReward,
  storedState,
} from "#rules";
import { type Favour, rewards } from "./rewards";

const favours = storedState("Douyin", () => ({ claimed: {} as { [Done in Favour]?: true } }));

const favourOf = (activityType: number) =>
  (Object.keys(rewards) as Favour[]).find((name) => ActivityType[name] === activityType);

const event = (favour: Favour) => ({
  data: (player: Player) => ({ douyin: { status: Number(favours(player).claimed[favour] ?? false) } }),
});

export default rules({
  /**
   * Only the platform's app knows whether the player has earned a reward for using the app, and it tells only the
   * client. So the server has to trust the request.
   */
  Activity_DouyinActivity_GetReward(player, { activityType }) {
    requireOpen(player, "Douyin");
    const favour = favourOf(activityType) ?? refuse("ParamError");
    const { claimed } = favours(player);
    // The client reports each recording that the player shares; only the first is rewarded, and the others are no
    // error.
    if (claimed[favour] && favour === "Douyin2") return {};
    if (claimed[favour]) refuse("Common_UHadGetRewards");
    claimed[favour] = true;
    const { reason, reward } = rewards[favour];
    showReward(player, grant(player, reward, reason));
    return {};
  },

  events: {
    Douyin: event("Douyin"),
    Douyin1: event("Douyin1"),
    Facebook: event("Facebook"),
    GoogleScore: event("GoogleScore"),
    Douyin2: event("Douyin2"),
  },
});
