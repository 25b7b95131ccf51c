// The next career is one of three, one of two, or a single one.
import { Dispatcher, type SpineObj, StringUtil, type View } from "#core";
import {
  Alert,
  AttrRow,
  BindManager,
  DynamicConfigData,
  ModelManager,
  PathConfiger,
  pictures,
  SpineUtil,
  windowOf,
} from "#game";
import type { Part, UIObject } from "#uikit";
import { preloadCareerUpEffects } from "./CareerUpView";
import {
  appearanceInCareer,
  type Career,
  careerQuality,
  currentCareer,
  FIRST_BRANCHED_STAGE,
  newSkillOf,
  successorsOf,
} from "./careers";

/** What the three windows share. */
class Choice {
  /**
   * Read once when the window opens, so the successors and the gains shown refer to the same
   * career throughout.
   */
  readonly current = currentCareer();
  readonly successors = successorsOf(this.current);
  /**
   * Undefined until `choose` is called. Each window therefore makes a first choice in `_initUI`,
   * before the player can confirm.
   */
  private chosen?: Career;
  private figure?: SpineObj;
  private readonly ui;

  constructor(window: View & { ui: { choice: Part<"Career/CareerChoice">; btnselect: UIObject } }) {
    const { ui, view } = window;
    this.ui = ui.choice.ui;
    preloadCareerUpEffects(window);
    ui.btnselect.addClickListener(() => this.confirm());
    view?.addClickListener(() => BindManager.bindCareerSkillPanel(this.ui.skillinfo).hideTip());
  }

  /**
   * The index must be one of `successors`. The career is returned so that a window with a single
   * choice can pass it straight to its cell.
   */
  choose(index: number) {
    const career = this.successors[index];
    this.chosen = career;
    this.ui.txtdesc.text = career.careerDesc;
    BindManager.bindCareerSkillPanel(this.ui.skillinfo).setData(career);
    this.showFigure(career);
    this.showChanges(career);
    return career;
  }

  send() {
    if (this.chosen) ModelManager.PlayerModel.reqCareerTransfer(this.chosen.id);
  }

  private showFigure(career: Career) {
    const { show } = this.ui;
    // Each choice creates a new figure in the same holder, so the former one has to go first or
    // both would be seen.
    this.figure?.destroy();
    this.figure = SpineUtil.createPlayerObj(show.ui.figure, "stand", career.id, appearanceInCareer(career));
    show.ui.pedestal.url = pictures.pedestal(careerQuality(career));
    show.play("enter");
  }

  /**
   * Lists the next career's attributes with their present values. If the current career gives 300
   * and the next 500, the row gets 300 and 500. An attribute that the current career lacks starts
   * from 0.
   */
  private showChanges(career: Career) {
    const { giftCell, txt_name, txt_gift, gains } = this.ui.news.ui;
    const newSkill = newSkillOf(career);
    const now = (attribute: number) => this.current.att.find(({ id }) => id === attribute)?.value ?? 0;
    BindManager.bindSkillCell(giftCell).setData(newSkill?.skillId ?? 0);
    txt_name.text = newSkill
      ? StringUtil.format(DynamicConfigData.Desc.career_newGift, newSkill.skillName)
      : "";
    txt_gift.text = newSkill?.skillDesc ?? "";
    AttrRow.fill(
      gains,
      career.att.map(({ id, value }) => ({ id, value: now(id), next: value })),
    );
  }

  /**
   * Agreeing sends only an event. The open window handles it in `choose_careerReq`, where it
   * closes itself and then calls `send`.
   */
  private confirm() {
    Alert.show({
      text: StringUtil.format(DynamicConfigData.Desc.career_upask, this.chosen?.name),
      type: "yes_no",
      align: "center",
      onYes: () => Dispatcher.dispatchEvent("choose_careerReq"),
    });
  }
}

const MIDDLE = 1;

/**
 * The first choice, among three careers. The middle one is selected on opening.
 */
export class CareerSelectView extends windowOf("Career/CareerSelectView") {
  private choice?: Choice;

  override _initUI() {
    const { careerlist } = this.ui;
    const choice = (this.choice = new Choice(this));
    // Sets the selection in the list as well, since the initial choice comes without a tap.
    const choose = (index: number) => {
      careerlist.selectedIndex = index;
      choice.choose(index);
    };
    careerlist.fill(choice.successors, (entry, career, index) => {
      entry.ui.title.text = career.name;
      entry.ui.icon.url = PathConfiger.getCareerIcon(career.id);
      entry.addClickListener(() => choose(index));
    });
    choose(MIDDLE);
  }

  choose_careerReq() {
    this.closeView();
    this.choice?.send();
  }
}

/**
 * A fork with two branches, next to the current career. `role1` and `role2` stand for successors 0
 * and 1 in that order.
 */
export class CareerUpgradeView extends windowOf("Career/CareerUpgradeView") {
  protected override isLarge = true;
  private choice?: Choice;

  override _initUI() {
    const { role0, role1, role2 } = this.ui;
    const choice = (this.choice = new Choice(this));
    const cells = [role1, role2].map((cell) => BindManager.bindCareerItem(cell));
    const choose = (index: number) => {
      choice.choose(index);
      this.setPages({ careerctrl: index });
      // Runs over both cells, so that the mark of the former choice is removed.
      for (const cell of cells) cell.select(cell === cells[index]);
    };
    BindManager.bindCareerItem(role0).setData(choice.current);
    for (const [index, cell] of cells.entries()) cell.setData(choice.successors[index], () => choose(index));
    choose(0);
  }

  choose_careerReq() {
    this.closeView();
    this.choice?.send();
  }
}

/**
 * A single successor, which is chosen at once, so the player only has to confirm.
 */
export class CareerUpgrade1View extends windowOf("Career/CareerUpgrade1View") {
  protected override isLarge = true;
  private choice?: Choice;

  override _initUI() {
    const choice = (this.choice = new Choice(this));
    const next = BindManager.bindCareerItem(this.ui.role1);
    BindManager.bindCareerItem(this.ui.role0).setData(choice.current);
    next.setData(choice.choose(0));
    next.select(true);
    // Counts pages from the first branched stage: a current career of stage 2 gives page 0, and
    // one of stage 4 gives page 2. Lower stages are held at 0.
    this.setPages({ typectrl: Math.max(0, choice.current.stage - FIRST_BRANCHED_STAGE) });
  }

  choose_careerReq() {
    this.closeView();
    this.choice?.send();
  }
}
