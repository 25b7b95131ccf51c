import { KOI_MODULE } from "../../../../src/GamePackage/Game/Modules/Koi/sharedWithServer";
import { opensAt } from "../../../balance";
import { opensAfter } from "../../Shared/opensAfter";
import type { Module } from "../../Shared/tables/t_module";

export default [
  {
    id: KOI_MODULE,
    name: "锦鲤",
    condition: opensAfter(opensAt.festivals),
    openType: 1,
    location: 2,
    // After the surprise gifts, with which it shares one position on the home screen (see `place` in `HomeButton`).
    iconSort: 3,
    shrinkAndExtend: 1,
  },
] satisfies Module[];
