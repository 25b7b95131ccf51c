import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { table } from "../../../table";

/** Links that open a feature. In a message: "<MsgObj>MOUDLEOPEN,1</MsgObj>". */
export default table({ key: "id", rows: [{ id: 1, name: "我也去登塔", moduleId: ModuleId.Pata.id }] });
