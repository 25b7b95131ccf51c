/*
 * Puts a task's target into its text. The target is normally the plain count, but for passing a
 * chapter the count is the chapter's number and is replaced by its name: 12 becomes "第12关".
 */
import { StringUtil } from "#core";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { RecordType } from "../../Configs/GameDefType/RecordType";

export class TaskConfiger {
  static getTaskDesc(task: { recordType: RecordType; count: number }, text: string) {
    const target =
      task.recordType === RecordType.ChapterPass ? TaskConfiger.getChapterDesc(task.count) : task.count;
    return StringUtil.format(text, target);
  }

  static getChapterDesc(chapter: number) {
    return StringUtil.format(DynamicConfigData.Desc.Chapter_Name, chapter);
  }
}
