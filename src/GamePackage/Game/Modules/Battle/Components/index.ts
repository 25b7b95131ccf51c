/*
 * Registers each component class under its export name when imported; `createComponent` throws for
 * names not yet registered.
 */
import * as attacks from "./attacks";
import { registerComponents } from "./BaseComponent";
import * as decisions from "./monsterAndPetAI";
import * as moves from "./movement";
import { PlayerAIComponent } from "./PlayerAIComponent";
import * as recovery from "./recoveryBleedingAndHurtFace";

registerComponents({ ...attacks, ...moves, ...decisions, ...recovery, PlayerAIComponent });
