/*
 * Shows the guide tables as a tree of steps and records, next to a panel of input fields for one
 * record. Both tables are merged by guide name, but the guides inside remain the loaded objects,
 * so an edit takes effect in the game at once and exporting only writes it to a file. Clicks on a
 * row choose a record for the panel, and its buttons write the typed values back. Whatever moves
 * steps or records goes through `change`, which also closes the fields and redraws the tree.
 */
import { Dispatcher, LayerDepth, StringUtil, viewOf } from "#core";
import { Alert, DynamicConfigData, GlobalUtil, ModelManager, RollTips } from "#game";
import { escapeMarkup, KitEvent, type Part, type UIEvent } from "#uikit";
import { FIRST_GUIDE, type Guide, type GuideRecord, type Guides } from "../Guide/guideTableTypes";
import { asJson, countOf, insertAt, notesAsCsv, removeAt } from "./editTables";
import { FieldPanel } from "./FieldPanel";
import { type EditorInput, logClicks, probeList, probeNode, probeView } from "./inputChecks";

type Row = Part<"GuideEdit/TreeRow">;

/** Tables to edit, and names of the exported files: the first guide, and the guides that are started by name. */
const TABLES = {
  usual: ["GuideConfig", "GuideConfig_module"],
  role: ["GuideConfigRole", "GuideConfig_moduleRole"],
} as const;

/**
 * Builds a new object on each call, because the record is later inserted into the guide and edited
 * in place.
 */
const newRecord = (): GuideRecord => ({
  type: 2,
  view: "MainUIView",
  nodeType: 1,
  node: "rightUpNode/zaohuanBtn",
  pointType: 1,
  pointNode: "0.5,0.5",
  winRect: "1,0,0,1,1",
  text: DynamicConfigData.Desc.descAuto151,
  textRect: "-350,0,260,50",
});

/** A tool for designers: edits the loaded guide tables, tests them in the running game, and exports them. */
export class GuideEditView extends viewOf("GuideEdit/GuideEditView") {
  declare _args: { role?: boolean };
  override _rootDepth = LayerDepth.Guide;
  private allData: Guides = {};
  private guideName = FIRST_GUIDE;
  private fields?: FieldPanel;
  /** The record that is being edited, and the step that it will be added to if it is new. */
  private curData?: GuideRecord;
  private addsTo?: number;
  /** The record that the designer has copied. New ones are copies of it. */
  private templates?: GuideRecord;
  /**
   * Holds the step objects rather than their numbers, since numbers shift when a step is deleted.
   */
  private readonly openSteps = new Set<object>();
  /**
   * Records saved since the editor was opened; their notes are drawn in green.
   */
  private readonly saved = new Set<GuideRecord>();

  private get tableNames() {
    return this._args.role ? TABLES.role : TABLES.usual;
  }

  /**
   * A name without a guide gives an empty one, so the tree is drawn without rows.
   */
  private get guide(): Guide {
    return this.allData[this.guideName] ?? {};
  }

  /**
   * Without both tables it stops before building anything, so `fields` stays undefined. The guide
   * is shown last, because that hides the field panel and fills the tree.
   */
  override _initUI() {
    const [first, named] = this.tableNames.map((name) => DynamicConfigData[name]);
    if (!first || !named) {
      RollTips.show(StringUtil.format(DynamicConfigData.Desc.guideEdit_noTables, this.tableNames.join(", ")));
      return this.closeViewNextFrame();
    }
    // Only the outer object is new. The first guide gets a name here, so that it can be chosen and
    // played like the named ones.
    this.allData = Object.assign({}, named, { [FIRST_GUIDE]: first });
    logClicks();
    this.buildTreePanel();
    this.buildFieldPanel();
    this.showGuide(FIRST_GUIDE);
  }

  private buildTreePanel() {
    const panel = this.ui.$listContent;
    const { $guideData, $tuodong, $createbt, $savebt, $getTextbt, $hide } = panel.ui;
    $guideData.setItems(Object.keys(this.allData));
    $guideData.value = FIRST_GUIDE;
    $guideData.on(KitEvent.StatusChanged, () => this.showGuide($guideData.text));
    $tuodong.on(KitEvent.TouchBegin, (touch: UIEvent) => panel.startDragging(touch));
    // Steps have no gaps, so the next free number is the count plus one: with two steps, the empty
    // one becomes step 3.
    $createbt.addClickListener(() => this.change(() => insertAt(this.guide, countOf(this.guide) + 1, {})));
    $savebt.addClickListener(() => this.exportTable());
    $getTextbt.addClickListener(() =>
      GlobalUtil.download("Guide.csv", notesAsCsv(this.allData[FIRST_GUIDE] ?? {})),
    );
    $hide.addClickListener(() => this.ask(DynamicConfigData.Desc.descAuto150, () => this.closeView()));
  }

  private buildFieldPanel() {
    const { ui } = this.ui.$canshu;
    const fields = (this.fields = new FieldPanel(this.ui.$canshu));
    // All records of the guide `moban` in one list, in the order of the items below, so that the
    // selected index finds its record.
    const templates = Object.values(this.allData.moban ?? {}).flatMap((group) => Object.values(group));
    ui.$mobanData.setItems(templates.map(({ desc }) => desc || "none"));
    ui.$mobanData.text = "模板";
    // Changes only the inputs. The record being edited gets the values when it is saved or added.
    ui.$mobanData.on(KitEvent.StatusChanged, () => fields.fill(templates[ui.$mobanData.selectedIndex]));
    ui.$btn_data.addClickListener(() => this.apply(fields));
    ui.$btn_save.addClickListener(() => this.save(fields));
    ui.$btn_copy.addClickListener(() => {
      // Copies the record as it is stored, without input that hasn't been saved. Its fields are
      // plain values, so a shallow copy is enough to keep later edits out of it.
      this.templates = this.curData && { ...this.curData };
      RollTips.show(DynamicConfigData.Desc.descAuto140);
    });
    // Reads the inputs at the time of the click, so a target can be tried out before the record is
    // saved.
    const probing = (probe: (typed: EditorInput) => string) => () => {
      const [view, node, nodeType, listParam] = (["view", "node", "nodeType", "listParam"] as const).map(
        (name) => fields.get(name),
      );
      RollTips.show(probe({ view, node, nodeType, listParam }), 1, LayerDepth.UIEffect);
    };
    ui.$btn_testView.addClickListener(probing(probeView));
    ui.$btn_testNode.addClickListener(probing(probeNode));
    ui.$btn_testList.addClickListener(probing(probeList));
  }

  // List of steps and records

  private showGuide(name: string) {
    this.change(() => (this.guideName = name));
    for (const step of Object.values(this.guide))
      for (const [index, { text, textRect }] of Object.entries(step))
        if (text && !textRect) RollTips.show(DynamicConfigData.Desc.descAuto148 + index);
  }

  /** Closes the input fields, because the record that they show may now be elsewhere in the guide. */
  private change(how: () => unknown) {
    // The change comes first, because the tree is drawn from the guide as it is afterwards.
    how();
    this.fields?.hide();
    this.drawTree();
  }

  /**
   * Each row is a pair of step and index, where index 0 stands for the step itself, as records
   * start at 1. If step 1 is open with two records and step 2 is closed, the rows are [1,0],
   * [1,1], [1,2] and [2,0].
   */
  private drawTree() {
    const rows = Object.entries(this.guide).flatMap(([step, records]) =>
      ["0", ...(this.openSteps.has(records) ? Object.keys(records) : [])].map((index) => [
        Number(step),
        Number(index),
      ]),
    );
    this.ui.$listContent.ui.$treeList.fill(rows, (row, [step, index]) =>
      index ? this.drawRecord(row, step, index) : this.drawStep(row, step),
    );
  }

  private drawStep(row: Row, step: number) {
    const records = this.guide[step];
    const { title, edit, del, refesh, play } = row.ui;
    row.setPages({ kind: this.openSteps.has(records) ? "open" : "closed" });
    title.text = `[color=#66AACC]${step}[/color] = ${countOf(records)}${DynamicConfigData.Desc.descAuto147}`;
    title.addClickListener(() => {
      // `delete` returns false if the step wasn't open, and only then is it added, so a click
      // toggles it.
      if (!this.openSteps.delete(records)) this.openSteps.add(records);
      this.drawTree();
    });
    edit.addClickListener(() =>
      this.edit({ ...(this.templates ?? newRecord()) }, "adding", step, countOf(records) + 1),
    );
    del.addClickListener(() => this.askToRemove(() => removeAt(this.guide, step)));
    refesh.addClickListener(() => this.change(() => this.openSteps.add(records)));
    play.addClickListener(() => this.playFrom(step));
  }

  private drawRecord(row: Row, step: number, index: number) {
    const record = this.guide[step][index];
    const { title, edit, del, play } = row.ui;
    const level = record.level ?? 1;
    const checkpoint = record.ed ? `${DynamicConfigData.Desc.descAuto149}${level}][/color]` : "";
    // The note is free text, so it is escaped to keep its brackets from being read as markup.
    const note = `[color=${this.saved.has(record) ? "#22ff22" : "#ffff99"}][${escapeMarkup(record.desc ?? "")}][/color]`;
    row.setPages({ kind: "leaf" });
    title.text = `[color=#66AACC]${index}[/color] = lv.${level}${checkpoint}${note}`;
    // A record has nothing to unfold, so its title must not keep a step's click listener.
    title.removeClickListener();
    edit.addClickListener(() => this.edit(record, "editing", step, index));
    del.addClickListener(() => this.askToRemove(() => removeAt(this.guide[step], index)));
    // The guide continues after the given index, so record 3 is played by passing 2.
    play.addClickListener(() => this.playFrom(step, index - 1));
  }

  private askToRemove(remove: () => void) {
    this.ask(DynamicConfigData.Desc.descAuto115, () => this.change(remove));
  }

  private ask(text: string, then: () => void) {
    Alert.show({ text, type: "yes_no", onYes: this.whileOpen(then) });
  }

  /**
   * Hands the merged tables to the model, so edits are played without an export and the first
   * guide is found by its name too.
   */
  private playFrom(guideStep: number, guideIndex?: number) {
    ModelManager.GuideModel.guide_AllConfig = this.allData;
    Dispatcher.dispatchEvent("guide_open", {
      gRepeat: true,
      guideName: this.guideName,
      guideStep,
      guideIndex,
    });
  }

  // Editing and export

  private edit(record: GuideRecord, mode: "editing" | "adding", step: number, index: number) {
    this.curData = record;
    // Stays undefined for an existing record, which keeps `apply` from inserting it a second time.
    this.addsTo = mode === "adding" ? step : undefined;
    this.fields?.show(mode, step, index);
    this.fields?.fill(record);
  }

  /**
   * Adds the new record to its step. If the place is invalid, the fields stay open and `addsTo` is
   * kept, so that the designer can correct the number and try again.
   */
  private apply(fields: FieldPanel) {
    const { curData: record, addsTo: step } = this;
    const { descAuto152: wrongPlace, descAuto153: added } = DynamicConfigData.Desc;
    if (!record || !fields.readInto(record) || !step) return;
    const [records, place] = [this.guide[step], Number(fields.get("index"))];
    // Inserting a record at 0 would move record 1 to 2, and a step ends at the first missing number.
    if (!Number.isInteger(place) || place < 1 || place > countOf(records) + 1)
      return RollTips.show(wrongPlace);
    // Cleared before the insertion, so that another click can't put the same object into the guide
    // twice.
    this.addsTo = undefined;
    this.openSteps.add(records);
    this.change(() => insertAt(records, place, record));
    RollTips.show(added);
  }

  /**
   * Writes into the record in place. No record moves, so the tree is redrawn without `change`, and
   * the fields stay open for further edits.
   */
  private save(fields: FieldPanel) {
    if (!this.curData || !fields.readInto(this.curData)) return;
    this.saved.add(this.curData);
    this.drawTree();
  }

  /**
   * The chosen guide decides which file is written: the first guide alone, or all named guides
   * together, even if only one was edited. The first is taken out of the merged tables, so that it
   * doesn't end up among the named ones.
   */
  private exportTable() {
    const { [FIRST_GUIDE]: first = {}, ...named } = this.allData;
    const [firstFile, namedFile] = this.tableNames;
    if (this.guideName === FIRST_GUIDE) GlobalUtil.download(`${firstFile}.json`, asJson(first));
    else GlobalUtil.download(`${namedFile}.json`, asJson(named));
    RollTips.show(DynamicConfigData.Desc.descAuto109);
  }
}
