// The bundle as the client loads it: the game's start, and every feature.
import "./GameMain";
import "./Game/Modules";
