/*
 * Ties the rows of the settings to the data in SettingModel. Each entry of a table can read its
 * setting as on or off and write it back, with whatever has to follow the change. Binding a row
 * reads the entry once to place the switch and then writes through it on a change. A change takes
 * effect at once, while the save is delayed under one shared key.
 */
import { ViewManager } from "#core";
import { BindManager, GlobalUtil, ModelManager } from "#game";
import { KitEvent, type Part } from "#uikit";
import { type SettingModel, SoundKind } from "./SettingModel";

const FULL_VOLUME = 100;

interface Setting {
  isOn(model: SettingModel): boolean;
  turn(model: SettingModel, isOn: boolean): void;
}

/**
 * Switching off loses the chosen volume: a slider at 60 that is switched off and on again comes
 * back at 100.
 */
const sound = (kind: SoundKind): Setting => ({
  isOn: ({ data }) => data.sound[kind] > 0,
  turn: (_model, isOn) => setVolume(kind, isOn ? FULL_VOLUME : 0),
});

const SETTINGS = {
  switch_sound: sound(SoundKind.Music),
  switch_soundEff: sound(SoundKind.Effects),
  switch_blink: {
    isOn: ({ data }) => data.blink === 1,
    turn({ data }, isOn) {
      data.blink = Number(isOn);
    },
  },
  switch_fps: {
    // Every value except 0 counts as on, though turning the switch on writes 1.
    isOn: ({ data }) => data.zl !== 0,
    turn(model, isOn) {
      model.data.zl = Number(isOn);
      model.updateZL();
    },
  },
  switch_power: {
    isOn: ({ data }) => !data.sd,
    turn(model, isOn) {
      // Stored inverted: on writes 0 and off writes 1.
      model.data.sd = Number(!isOn);
      ViewManager.openPowerSaveMode = isOn;
      model.updateSD();
    },
  },
} satisfies Record<string, Setting>;

/** Not only when the window closes: if the player chooses another server there, the client restarts. */
const saveSoon = () =>
  GlobalUtil.delayCallOnce("SettingModel.save", () => ModelManager.SettingModel.saveSettingData());

type SwitchName = keyof typeof SETTINGS;
type SwitchRow = Part<"UIPublic/SettingSwitch" | "Setting/SoundSwitch">;

/** Only a tap changes a setting: a volume of 35 isn't changed to 100 by showing it. */
export function bindSwitches<Name extends SwitchName>(
  rows: Record<NoInfer<Name>, SwitchRow>,
  names: Name[],
  onTurned = () => {},
) {
  const { SettingModel } = ModelManager;
  for (const name of names) {
    const setting: Setting = SETTINGS[name];
    const toggle = BindManager.bindSwitchButton(rows[name].ui.toggle);
    toggle.addChangeListener((_event, index) => {
      const isOn = index === 1;
      // Keeps the initial selection below from writing or saving anything, should it raise a
      // change event too.
      if (isOn === setting.isOn(SettingModel)) return;
      setting.turn(SettingModel, isOn);
      saveSoon();
      onTurned();
    });
    toggle.setSelectedIndex(Number(setting.isOn(SettingModel)));
  }
}

function setVolume(kind: SoundKind, volume: number) {
  ModelManager.SettingModel.data.sound[kind] = volume;
  ModelManager.SettingModel.updateSound(kind);
}

export function bindVolume(
  row: Part<"Setting/VolumeRow" | "Setting/SoundRow">,
  kind: SoundKind,
  onSet = () => {},
) {
  const { slider, btn_add, btn_back } = row.ui;
  const show = (volume: number) => {
    slider.value = volume;
    slider.ui.num.text = String(volume);
  };
  const set = (volume: number) => {
    setVolume(kind, volume);
    saveSoon();
    show(volume);
    onSet();
  };
  slider.max = FULL_VOLUME;
  show(ModelManager.SettingModel.data.sound[kind]);
  // Rounded so that whole numbers are stored and shown: 34.6 becomes 35.
  slider.addEventListener(KitEvent.StatusChanged, () => set(Math.round(slider.value)));
  btn_add.addClickListener(() => set(FULL_VOLUME));
  btn_back.addClickListener(() => set(0));
  // Lets the caller set a volume in the same way as the slider: store, save, show, then `onSet`.
  return set;
}
