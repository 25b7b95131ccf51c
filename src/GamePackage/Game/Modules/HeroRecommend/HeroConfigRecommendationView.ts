/*
 * Shows how to play one hero, with skills, emblems and partners from the config, next to players'
 * comments, the hero's ranking and the squads of ranked players. Config is drawn at once; comments
 * and ranking are requested from HeroRecommendModel and drawn when they arrive. The squads are
 * gathered after the ranking, because they belong to its players. Places in the ranking count from
 * 1 throughout, while the arrays count from 0. Sharing takes two steps: a row's button remembers
 * its place and opens the channel chooser, then the chosen channel sends that player's hero to the
 * chat.
 */
import { Dispatcher, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  ChatTypeI,
  DynamicConfigData,
  describeSkill,
  displayName,
  MathUtil,
  ModelManager,
  RollTips,
  SpineUtil,
  shortName,
  showClickablePlayerHead,
  showFigure,
  showMedal,
  textOf,
  windowOf,
} from "#game";
import { escapeMarkup, type Part } from "#uikit";
import type { HeroCopy, Master } from "./HeroRecommendModel";

const SKILLS = [1, 2, 3, 4, 5] as const;
const PAGES = ["plays", "masters", "squads"] as const;
/**
 * Number of places drawn for a squad, filled or not.
 */
const MAX_SLOTS = 8;
/** `stage`: the hero itself. `card`: recommended partners. */
const HERO_SCALE = { stage: 0.47, card: 0.19 };
/** Of the buttons that choose a chat channel, relative to the share button. */
const CHOOSER = { x: 100 - 12 - 280, y: 50 };

/** Advice for playing a hero, and the strongest players who have it. */
export class HeroConfigRecommendationView extends windowOf("HeroRecommend/HeroConfigRecommendationView") {
  declare _args: { heroId: number };
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;
  protected override isLarge = true;
  private readonly model = ModelManager.HeroRecommendModel;
  /**
   * The ranking as last received. Likes redraw the rows from it, and shareTo looks up the chosen
   * player in it.
   */
  private rankData: Master[] = [];
  /**
   * Place of the player to share, from 1. The initial 0 matches nobody, so shareTo would do
   * nothing.
   */
  private __shareIndex = 0;

  private get __heroId() {
    return this._args.heroId;
  }

  override _initUI() {
    const { advice, opinion, pages, select, blackBg1 } = this.ui;
    const { ranking } = pages.ui;
    const { Desc } = DynamicConfigData;
    advice.ui.btn_help.addClickListener(() =>
      RollTips.showHelp(Desc.HeroConfigRecommendationView_title, Desc.HeroConfigRecommendationView_desc),
    );
    opinion.ui.btnMoreComment.addClickListener(() => this.openDiscussion());
    ranking.ui.leftConfigRankListView.setArrow({ bottomArrowp: ranking.ui.more });
    // A tap beside the channel buttons closes the chooser without sharing.
    blackBg1.addSingleTapListener(() => this.setPages({ showChannelSelect: "no" }));
    for (const [button, channel] of [
      [select.ui.btnWorldCross, ChatTypeI.World],
      [select.ui.btnWorld, ChatTypeI.world2],
      [select.ui.btnGuild, ChatTypeI.Guild],
    ] as const)
      button.addSingleTapListener(() => {
        this.shareTo(channel);
        this.setPages({ showChannelSelect: "no" });
      });
    this.fillTabs();
    this.drawAdvice();
    this.loadComments();
    // The handler for an outdated ranking also does the first load.
    this.Rank_outdated();
  }

  private fillTabs() {
    const { tabs, pages } = this.ui;
    tabs.fill(PAGES, (tab, page) => {
      tab.text = textOf(`heroRecommend_${page}`);
      tab.addClickListener(() => pages.setPages({ page }));
    });
    tabs.selectedIndex = 0;
  }

  private drawAdvice() {
    const { t_MasterHeroRecommend: advice, t_EmblemSuit } = DynamicConfigData;
    const { ui } = this;
    const row = advice[this.__heroId];
    if (!row) return;
    for (const place of SKILLS)
      this.drawSkill(ui.advice.ui.features.ui[`skill${place}`], row.heroPassiveskill[place - 1]);
    const { emblem1, emblem2, partner1, partner2 } = ui.pages.ui.plays.ui;
    for (const [emblem, { id, icon }] of [
      [emblem1, row.heroEmblem1],
      [emblem2, row.heroEmblem2],
    ] as const) {
      const suit = t_EmblemSuit[id];
      emblem.ui.icon.url = `Icon/Emblem/${icon}.png`;
      emblem.ui.name.text = suit.suitName;
      emblem.ui.attr1.text = suit.suitTag2;
      emblem.ui.attr2.text = suit.suitTag4;
    }
    ui.tvIntroduction.text = row.desc;
    for (const [partner, heroId] of [
      [partner1, row.recommendHero1],
      [partner2, row.recommendHero2],
    ] as const) {
      showHero(partner.ui.figure, heroId, HERO_SCALE.card);
      partner.ui.txt_name.text = nameOf(heroId);
      // A partner's text comes from the partner's own advice row, and stays empty if there is
      // none.
      partner.ui.tvCollocation.text = advice[heroId]?.desc ?? "";
      partner.addClickListener(() => ViewManager.open("RoleInfoView", { heroId }));
    }
    this.putOnStage(this.__heroId);
  }

  private putOnStage(heroId: number) {
    const { heroCell1, txt_name } = this.ui.advice.ui;
    txt_name.text = nameOf(heroId);
    showHero(heroCell1.ui.figure, heroId, HERO_SCALE.stage);
    heroCell1.addClickListener(() => ViewManager.open("RoleInfoView", { heroId }));
  }

  private drawSkill(slot: Part<"HeroRecommend/Skill">, id?: number) {
    const skill = id && DynamicConfigData.t_skill[id];
    slot.setPages({ c1: "empty" });
    // An id that is missing, 0 or not in the table ends here, so the slot gets neither an icon nor
    // a tip.
    if (!skill) return;
    BindManager.bindSkillCell(slot.ui.cell).setData(id);
    slot.addClickListener(() => RollTips.showTips(`${skill.skillName}\n${describeSkill(skill)}`, slot));
  }

  // Comments

  private loadComments() {
    const { opinion } = this.ui;
    const { ui } = opinion;
    // The reply may come after the window has closed, so the handler is wrapped in whileOpen, as
    // are the other replies in this class.
    this.model.reqComments(
      this.__heroId,
      this.whileOpen(([best]) => {
        opinion.setPages({ haveComment: best ? "true" : "false" });
        // The model sorts by approval, so the first comment is the best liked one. An empty list
        // leaves it undefined.
        if (!best) return;
        ui.tvPlayerName.text = displayName({ name: best.playerName });
        // Players write this text, and without escaping, its markup characters would be read as
        // formatting.
        ui.comment.ui.tvComment.text = escapeMarkup(best.content);
        ui.tvCommentFavourCount.text = String(best.suppor ?? 0);
      }),
    );
  }

  private openDiscussion() {
    const { heroRecommend_comments, heroRecommend_noComment } = DynamicConfigData.Desc;
    this.model.reqComments(
      this.__heroId,
      this.whileOpen((comments) => {
        const lines = comments.map(({ playerName, content }) =>
          escapeMarkup(`${shortName(playerName)}：${content}`),
        );
        // No comments join to an empty string, which is falsy, so the player reads that there are
        // none yet.
        RollTips.showHelp(heroRecommend_comments, lines.join("\n") || heroRecommend_noComment);
      }),
    );
  }

  // Masters

  /** Also called at midnight, when the player may give new likes. */
  Rank_outdated() {
    this.model.reqMasters(
      this.__heroId,
      this.whileOpen((masters) => {
        this.rankData = masters;
        this.ui.pages.setPages({ found: masters.length > 0 ? "some" : "nobody" });
        this.drawMasters();
        // Each squad carries its owner's place from 1, since players without a squad are left out:
        // the first row may have index 3 and then belongs to masters[2]. The local list is used
        // rather than rankData, which another reply may have replaced meanwhile.
        this.model.gatherSquads(
          masters,
          this.whileOpen((squads) =>
            this.ui.pages.ui.masterSquads.fill(squads, (row, { index, array }) =>
              this.drawSquad(row, masters[index - 1], array),
            ),
          ),
        );
      }),
    );
  }

  private drawMasters() {
    const { leftConfigRankListView } = this.ui.pages.ui.ranking.ui;
    // List rows count from 0, places from 1: the first row gets place 1, which is also the key of
    // its like.
    leftConfigRankListView.fill(this.rankData, (row, master, index) =>
      this.drawMaster(row, master, index + 1),
    );
  }

  private drawMaster(row: Part<"HeroRecommend/MasterRow">, master: Master, place: number) {
    const { ui } = row;
    const { hero } = master;
    const isLiked = this.model.isLiked(this.__heroId, place);
    showMedal(row, place);
    ui.tvRank.text = String(place);
    showClickablePlayerHead(ui.playerCell, master);
    ui.tvServer.text = `[s.${master.serverId ?? 0}]`;
    ui.tvName.text = displayName(master);
    ui.tvFightingCapacity.text = MathUtil.toShortBigStr(master.combat ?? 0);
    ui.tvFavourCount.text = String(master.exParam?.param1 ?? 0);
    // A ranking row without hero data still gets the portrait of the hero this window is about.
    drawHero(ui.heroCell, hero?.code ?? this.__heroId);
    ui.txt_level.text = `Lv.${hero?.level ?? 1}`;
    // Without hero data the profile is opened with an empty squad.
    ui.heroCell.addClickListener(() => showHeroOf(master, hero ? [hero] : [], 1));
    ui.btnFavour.setPages({ status: isLiked ? "liked" : "open" });
    ui.btnFavour.addClickListener(() => {
      // Asked again at the tap, because the drawn state can be out of date, for instance after
      // midnight.
      if (!this.model.isLiked(this.__heroId, place)) this.like(master, place);
    });
    ui.btnShare.addSingleTapListener(() => this.chooseChannel(ui.btnShare, place));
  }

  private like(master: Master, place: number) {
    this.model.reqLike(
      this.__heroId,
      place,
      master,
      this.whileOpen(() => {
        // By now the model has stored the like and put the new total into the master, so redrawing
        // the list shows both.
        this.drawMasters();
        RollTips.show(DynamicConfigData.Desc.HeroConfigRecommendationView_doLike);
      }),
    );
  }

  private drawSquad(row: Part<"HeroRecommend/SquadRow">, master: Master, squad: HeroCopy[]) {
    const { ui } = row;
    showClickablePlayerHead(ui.playerCell, master);
    ui.name.text = displayName(master);
    ui.tvServer.text = `[s.${master.serverId ?? 0}]`;
    ui.tvFightingCapacity.text = MathUtil.toShortBigStr(master.combat ?? 0);
    // The hero ids serve only as a list of the right length; the callback ignores them and uses
    // the index. With 3 heroes in the squad, places 0 to 2 are filled and the other five are drawn
    // empty.
    const places = Object.keys(DynamicConfigData.t_Hero).slice(0, MAX_SLOTS);
    ui.squads.fill(places, (slot, _, place) => {
      const hero = squad.at(place);
      slot.setPages({ none: hero ? "hero" : "empty" });
      if (!hero) return;
      drawHero(slot.ui.playerCell, hero.code);
      slot.ui.txt_name.text = nameOf(hero.code);
      // The event counts the hero's place from 1.
      slot.ui.playerCell.addClickListener(() => showHeroOf(master, squad, place + 1));
    });
  }

  // Sharing

  private chooseChannel(button: Part<"HeroRecommend/MasterRow">["ui"]["btnShare"], place: number) {
    const { select } = this.ui;
    // Turns the button's corner into window coordinates, because the button sits in a scrolling
    // row and the chooser in the window. A corner at (600, 300) puts the chooser at (408, 350),
    // since CHOOSER.x is -192.
    const { x, y } = button.localToObject({ x: 0, y: 0 }, this.view!);
    select.setPosition(x + CHOOSER.x, y + CHOOSER.y);
    // Remembered until a channel is tapped; the channel buttons themselves know nothing of the
    // row.
    this.__shareIndex = place;
    this.setPages({ showChannelSelect: "yes" });
  }

  private shareTo(channelType: ChatTypeI) {
    const master = this.rankData[this.__shareIndex - 1];
    // The card needs the hero's code, uuid and star, so nothing is sent for a player without hero
    // data.
    if (!master?.hero) return;
    const { Desc, t_Hero } = DynamicConfigData;
    const { code, uuid, star } = master.hero;
    const { id: playerId, serverId = 0, name = "" } = master;
    Dispatcher.dispatchEvent("update_chatClientCardShareTo", {
      cardId: code,
      cardUuid: uuid,
      cardStar: star,
      serverId,
      playerId,
      channelType,
      successfulTips: Desc.HeroConfigRecommendationView_shared,
      // Plain text, because the chat accepts no links to game objects in players' messages.
      msgStr: StringUtil.format(
        Desc.heroRecommend_share,
        t_Hero[code].name,
        this.__shareIndex,
        serverId,
        name,
      ),
    });
  }
}

const nameOf = (heroId: number) => DynamicConfigData.t_Hero[heroId].name;

const showHero = (holder: Parameters<typeof showFigure>[0], heroId: number, scale: number) =>
  showFigure(holder, `${SpineUtil.roleDefaultPath}/${DynamicConfigData.t_Hero[heroId].model}`, scale);

function drawHero(card: Part<"HeroRecommend/HeroCard">, heroId: number) {
  card.ui.icon.url = `Icon/heroCard/${DynamicConfigData.t_Hero[heroId].model}.png`;
}

function showHeroOf({ id: playerId, serverId = 0 }: Master, squad: readonly HeroCopy[], index: number) {
  // The receiver gets just the uuids, in squad order, so that the index still points at the tapped
  // hero.
  const heroArray = squad.map(({ uuid }) => uuid);
  Dispatcher.dispatchEvent("HeroInfo_Show", { playerInfo: { playerId, serverId }, heroArray, index });
}
