// Entry file of the game's bundle.
import "./GameMain";
import "./Game/Modules";
