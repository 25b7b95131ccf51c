// The features of the game. Each plugs itself in.
import "./Ad";
import "./MainUI";
import "./Pigeon";
import "./Player";
