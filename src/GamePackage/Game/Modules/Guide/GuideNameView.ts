import { Dispatcher, LayerDepth, ViewManager } from "#core";
import {
  BanTextUtil,
  BindManager,
  DynamicConfigData,
  ErrorCode,
  GMethodUtil,
  isBlank,
  ModelManager,
  NameConfiger,
  RollTips,
  SexType,
  StringFilterUtil,
  windowOf,
} from "#game";
import { MAX_PLAYER_NAME_LENGTH } from "../Player/sharedWithServer";

/** To find a suggestion without banned words, and again to find one that isn't taken. */
const MAX_DRAWS = 10;
const SEXES = [SexType.Male, SexType.Female];

/** Lets a new player choose a sex and a name. */
export class GuideNameView extends windowOf("Guide/GuideNameView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;
  private sex = NameConfiger.randomSex();
  private proposal = "";
  private drawsLeft = MAX_DRAWS;

  override _initUI() {
    const { sexlist, btn_dice, btn_ok } = this.ui;
    if (ModelManager.PlayerModel.renameTimes > 0) return this.closeViewNextFrame();
    for (const [index, row] of sexlist.getRows().entries())
      row.addClickListener(() => this.choose(SEXES[index]));
    btn_dice.addClickListener(() => this.propose());
    btn_ok.addClickListener(() => this.confirm());
    this.input.setMaxLength(MAX_PLAYER_NAME_LENGTH);
    this.choose(this.sex);
  }

  /** A player who closes the window gets the suggested name, and can still change it for free. */
  override closeView() {
    const isNameless = ModelManager.PlayerModel.renameTimes === 0;
    if (isNameless && this.proposal && !this._isClosing && ViewManager.hadEnterGame) this.send(this.proposal);
    super.closeView();
  }

  private get input() {
    return BindManager.bindTextInput(this.ui.txt_name);
  }

  private choose(sex: SexType) {
    this.sex = sex;
    for (const [index, row] of this.ui.sexlist.getRows().entries())
      row.setPages({ chosen: SEXES[index] === sex ? "yes" : "no" });
    if (this.input.getText() === this.proposal) this.propose();
  }

  private propose() {
    const draws = Array.from({ length: MAX_DRAWS }, () => NameConfiger.randomName(this.sex));
    const fits = (name: string) =>
      name !== "" && StringFilterUtil.filterString(name) === name && !GMethodUtil.hasFirstIndexLettered(name);
    this.proposal = draws.find(fits) ?? ModelManager.PlayerModel.username;
    if (!this._isClosing) this.input.setText(this.proposal);
  }

  private confirm() {
    const name = this.input.getText().trim();
    const { Desc } = DynamicConfigData;
    if (isBlank(name)) return RollTips.show(Desc.guide_nameMissing);
    const onChecked = (text: string) =>
      text === name ? this.send(name) : RollTips.show(Desc.guide_nameBanned);
    BanTextUtil.filterStringAsync(name, this.whileOpen(onChecked), name === this.proposal);
  }

  private send(name: string) {
    const { sex } = this;
    const onRenamed = () => {
      Dispatcher.dispatchEvent("guide_setNameSuccess");
      this.closeView();
    };
    /** If a suggested name is taken, another one is chosen without an error message. */
    const onRefused = ({ repError }: { repError?: number }) => {
      // The window was closed while the typed name was being sent. Only now can the suggested one be sent.
      if (this._isClosing && name !== this.proposal) {
        this.send(this.proposal);
        return false;
      }
      const isTaken = repError === ErrorCode.Rename_NameHasExist;
      if (!isTaken || name !== this.proposal || this.drawsLeft-- <= 0) return true;
      this.propose();
      this.send(this.proposal);
      return false;
    };
    ModelManager.PlayerModel.reqFirstName(name, sex, onRenamed, onRefused);
  }
}
