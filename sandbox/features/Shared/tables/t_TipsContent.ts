import { table } from "../../../table";

/** What the server tells a player in passing. Type 1 is a line that fades, others wait for a tap. */
export default table({
  key: "code",
  rows: [
    { code: 1, type: 2, content: "恭喜获得新角色！" },
    { code: 2, type: 1, content: "服务器将在五分钟后维护" },
    { code: 3, type: 2, content: "服务器即将维护，请尽快下线" },
  ],
});
