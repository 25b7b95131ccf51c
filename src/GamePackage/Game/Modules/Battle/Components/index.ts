import * as attacks from "./attacks";
import { registerComponents } from "./BaseComponent";
import * as decisions from "./decisions";
import * as health from "./health";
import * as moves from "./moves";
import { PlayerAIComponent } from "./PlayerAIComponent";

registerComponents({ ...attacks, ...moves, ...decisions, ...health, PlayerAIComponent });
