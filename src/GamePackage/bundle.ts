import "./GameMain";
import "./Game/Modules";
