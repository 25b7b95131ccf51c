// The features of the game. Each plugs itself in.
import "./Ad";
import "./Bag";
import "./Email";
import "./Grade";
import "./MainUI";
import "./Pack";
import "./Pigeon";
import "./Player";
import "./PlayerRole";
import "./Rank";
import "./Popups";
import "./Test";
