import { idleWhileFurnaceWorks } from "../hints";

export default [{ name: "StoveIgnoreGuide", valueArray: idleWhileFurnaceWorks }];
