// Type tests, never run.
import { BaseModel, Dispatcher, ViewManager } from "#core";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import { RedManager } from "../../Manager/RedManager";
import { BindManager } from "./BindManager";
import { registerFeature } from "./registerFeature";
import { binderOf, windowOf } from "./viewBaseClasses";

declare global {
  interface EventNames {
    mistakes_counted: [count: number];
  }
}

// @ts-expect-error no such design
windowOf("LoginPackage/LoginServerListViev");

export class ServerWindow extends windowOf("LoginPackage/LoginServerListView") {
  override _initUI() {
    // @ts-expect-error no such child of a child
    this.ui.frame.ui.closeButon;
    // @ts-expect-error no arguments were declared
    this._args.server;
    // @ts-expect-error no such movement
    this.play("wobble");
    this.ui.content.ui.serverList.fill([1], (row) => {
      row.setPages({ lines: "two" });
      // @ts-expect-error no such child of a row
      row.ui.txt_statuz;
      // @ts-expect-error no such page
      row.setPages({ lines: "three" });
      // @ts-expect-error no such controller
      row.setPages({ line: "two" });
    });
  }
}

class ServerRow extends binderOf("LoginPackage/ServerItem") {}
class MistakenRow extends binderOf("LoginPackage/ServerItem") {
  mistakes_counted(_event: string, _count: string) {}
}

export function bind(server: Part<"LoginPackage/ServerItem">, region: Part<"LoginPackage/RegionChip">) {
  BindManager.addBind(ServerRow, server).ui.txt_status;
  // @ts-expect-error a component of another design
  BindManager.addBind(ServerRow, region);
  // @ts-expect-error the event's argument has another type
  BindManager.addBind(MistakenRow, server);
}

export function callSharedClasses() {
  // @ts-expect-error no such screen
  ViewManager.open("AdViev");
  // @ts-expect-error no such screen
  ViewManager.close("AdViev");
  // @ts-expect-error the screen needs its arguments
  ViewManager.open("AdView");
  // @ts-expect-error no such argument
  ViewManager.open("ServerListView", { isFromSettings: true });
  // @ts-expect-error a request needs its body
  RPCReq.send("Test_Cmd");
  // @ts-expect-error the event's argument is a number
  Dispatcher.dispatchEvent("mistakes_counted", "3");
  // @ts-expect-error no such red dot
  RedManager.updateValue("V_MAIL_NEWS", true);
  // @ts-expect-error the event has no argument
  Dispatcher.dispatchEvent("Guide_end", 3);
}

class Misnamed extends BaseModel {
  Money_Updat() {}
}
class MistakenPush extends BaseModel {
  Money_Update(_event: string, _body: { gold: number }) {}
}
class MistakenEvent extends BaseModel {
  mistakes_counted(_event: string, _count: string) {}
}

class MistakenActivity extends MistakenEvent {
  _initData() {}
}

export function register() {
  // @ts-expect-error no such push
  registerFeature({ models: { Misnamed } });
  // @ts-expect-error the push message has another body
  registerFeature({ models: { MistakenPush } });
  // @ts-expect-error the event's argument has another type
  registerFeature({ models: { MistakenEvent } });
  // @ts-expect-error a model of activities handles the same event with the wrong type
  registerFeature({ activities: { 1: { view: "", actType: 1, model: MistakenActivity } } });
}
