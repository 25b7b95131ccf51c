import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { table } from "../../../table";

/** Where the server's words can lead, as "<MsgObj>MOUDLEOPEN,1</MsgObj>". */
export default table({ key: "id", rows: [{ id: 1, name: "去试炼塔", moduleId: ModuleId.Pata.id }] });
