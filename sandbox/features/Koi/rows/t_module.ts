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
    // The lamp pond's button comes after that of the surprise gifts, which end sooner.
    iconSort: 3,
    shrinkAndExtend: 1,
  },
] satisfies Module[];
