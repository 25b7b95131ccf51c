import { table } from "../../../table";

/** Names that the server's words can carry as links without a target, as "<MsgObj>COLOR,1</MsgObj>". */
export default table({ key: "id", rows: [{ id: 1, name: "江湖快讯" }] });
