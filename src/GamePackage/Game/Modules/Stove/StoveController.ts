/*
 * Drives automatic refining through events, with its state held in `EquipModel.refining`. A start
 * checks the cost, marks the run as running and requests a batch, filtered by the server or here
 * depending on `isLimitAuto`. Either way the result goes to `equipAutoStoveInfo` before
 * `Stove_Show_Sell` announces it. A refused request ends the run through `StoveModel`, whose stop
 * event comes back to this controller.
 */
import { Controller, Dispatcher, type ScheduleHandle, Scheduler } from "#core";
import { ModelManager } from "#game";
import { type OnReply, type RequestBody, RPCReq } from "#net";
import { passesFilter, serverFilter } from "./AutoStoveInfo";

declare global {
  interface EventNames {
    Stove_Begin_Auto: [startsNow?: boolean];
    /** Ends automatic refining, or puts it on hold if new pieces have arrived. */
    Stove_Begin_Stop: [piecesArrived?: boolean];
    /** Starts a timer that reloads the furnace's data when its upgrade should have ended. */
    Stove_Up_Timer: [seconds: number];
  }
}

/** Starts and ends automatic refining, puts it on hold, and requests its batches. */
export class StoveController extends Controller {
  private upTimer?: ScheduleHandle;

  override clear() {
    super.clear();
    Scheduler.unschedule(this.upTimer);
  }

  /**
   * If the cost can't be met, the state stays as it was. Without `startsNow` the run is marked as
   * running but no batch is requested.
   */
  Stove_Begin_Auto(_event: string, startsNow?: boolean) {
    const { StoveModel } = ModelManager;
    if (!StoveModel.checkConsume()) return;
    // Set before the request, which consults `isAutoRunning`.
    ModelManager.EquipModel.refining = "running";
    if (!startsNow) return;
    if (StoveModel.isLimitAuto()) this.filterOnServer();
    else this.filterOnClient();
  }

  /**
   * Only a running process goes on hold, so pieces that arrive after the end don't revive it.
   */
  Stove_Begin_Stop(_event: string, piecesArrived = false) {
    const { EquipModel } = ModelManager;
    if (!piecesArrived) EquipModel.refining = "off";
    else if (EquipModel.refining === "running") EquipModel.refining = "onHold";
  }

  Stove_Up_Timer(_event: string, seconds: number) {
    // Drops the earlier timer, so a new end time replaces the old one instead of adding a second
    // reload.
    Scheduler.unschedule(this.upTimer);
    this.upTimer = Scheduler.scheduleByDate(seconds, () =>
      ModelManager.StoveModel.reqFurnace("Furnace_GetInfo"),
    );
  }

  private filterOnClient() {
    // A copy, because the settings window changes the shared object in place. The reply is thus
    // filtered by the settings its batch was requested with.
    const settings = { ...ModelManager.StoveModel.getAutoStoveInfo() };
    // A reply without `equipData` gives two empty lists, and the event is still sent.
    requestBatch("Furnace_GetEquipByCount", { count: settings.autoMaxCount }, ({ equipData = {} }) => {
      const pieces = Object.values(equipData);
      ModelManager.EquipModel.equipAutoStoveInfo = {
        sellList: pieces.filter((piece) => !passesFilter(piece, settings)),
        passList: pieces.filter((piece) => passesFilter(piece, settings)),
      };
      Dispatcher.dispatchEvent("Stove_Show_Sell");
    });
  }

  private filterOnServer() {
    requestBatch(
      "Furnace_SetAutoRefine",
      serverFilter(ModelManager.StoveModel.getAutoStoveInfo()),
      (reply) => {
        const { EquipModel } = ModelManager;
        // The reply supplies just the pieces to sell; the kept ones are read from `EquipModel`.
        EquipModel.equipAutoStoveInfo = {
          sellList: reply.sellList ?? [],
          passList: EquipModel.getEquipTempList(),
        };
        Dispatcher.dispatchEvent("Stove_Show_Sell");
        Dispatcher.dispatchEvent("MainUIView_getMoney", reply);
      },
    );
  }
}

/** Repeated if the request is lost. */
function requestBatch<Name extends "Furnace_GetEquipByCount" | "Furnace_SetAutoRefine">(
  name: Name,
  body: RequestBody<Name>,
  onBatch: OnReply<Name>,
) {
  const { StoveModel } = ModelManager;
  const onRefused = () => {
    StoveModel.endRun();
    return true;
  };
  // The state is passed as a function, so it's read when asked for and not fixed at the time of
  // sending.
  RPCReq.sendQuery(name, body, onBatch, onRefused, () => StoveModel.isAutoRunning);
}
