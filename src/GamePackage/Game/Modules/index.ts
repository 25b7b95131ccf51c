// The features of the game. Each plugs itself in.
import "./MainUI";
import "./Pigeon";
import "./Player";
