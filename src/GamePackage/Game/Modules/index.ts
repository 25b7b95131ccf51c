// The features of the game. Each plugs itself in.
import "./Activity";
import "./Ad";
import "./Bag";
import "./Email";
import "./FuncPreview";
import "./Grade";
import "./MainUI";
import "./Pack";
import "./Player";
import "./PlayerRole";
import "./Popups";
import "./Rank";
import "./Setting";
import "./SkillEquip";
import "./Territory";
import "./Test";
