import * as attacks from "./attacks";
import { registerComponents } from "./BaseComponent";
import * as health from "./healthAndHurtFace";
import * as decisions from "./monsterAndPetAI";
import * as moves from "./movement";
import { PlayerAIComponent } from "./PlayerAIComponent";

registerComponents({ ...attacks, ...moves, ...decisions, ...health, PlayerAIComponent });
