import { table } from "../../../table";

/**
 * Texts that messages refer to by id, such as "<MsgObj>COLOR,1</MsgObj>". They are shown without a colour of their own.
 */
export default table({ key: "id", rows: [{ id: 1, name: "江湖快讯" }] });
