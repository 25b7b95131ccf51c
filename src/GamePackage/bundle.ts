// Entry file of the game's bundle: the start of the game, and all features.
import "./GameMain";
import "./Game/Modules";
