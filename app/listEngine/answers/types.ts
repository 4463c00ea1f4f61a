import type { Batch, RowOf } from "../../database";
import type { ItemTemplate } from "../../database/entities/itemTemplates";
import type { ActiveResultFlag } from "../../database/repositories/ItemResultHasItemFlagRepository";
import type { StoredMedia } from "../../database/withCapturedFiles";
import type { RaisedList } from "../correctiveActions/types";
import type { FormulaRow } from "../formulas/formula";
import type { TemplateOfList } from "../ListTemplate";
import type { PhotoChange } from "./photos";

/** The device that measured an answer. */
export interface MeasuringDevice {
  readonly serial?: string | null;
  readonly uuid?: string | null;
  readonly name?: string | null;
  readonly descriptor?: string | null;
  /** As stored in `Peripheral.type`. */
  readonly type?: number | null;
}

/** One change of one item. The item's type decides which of the result fields has the answer. Ids are global ids. */
export interface ItemResultChange {
  readonly itemResultId: string;
  readonly resultDouble?: number | null;
  readonly resultText?: string | null;
  readonly resultId?: string | null;
  readonly resultIds?: readonly string[] | null;
  /** Changes of single photos. All others stay. */
  readonly photos?: readonly PhotoChange[] | null;
  readonly isMarkedNA?: boolean | null;
  /** Unix seconds; null leaves the item open. */
  readonly itemCompletionTimestamp?: number | null;
  /** The reason for changing an earlier answer. */
  readonly auditComment?: string | null;
  readonly peripheral?: MeasuringDevice | null;
  /** The typing error is the server's. */
  readonly correctActionListIntanceId?: string | null;
  /** The answer was filled in by the system. */
  readonly systemRecorded?: boolean | null;
}

/** The person and place for whom a change is written, with database ids. */
export interface ChangeContext {
  readonly personId: string | null;
  readonly locationId?: string | null;
  readonly companyId?: string | null;
  readonly deviceId?: string | null;
  /**
   * The change follows from answers of other devices, the latest of which has this time. All devices then write the
   * same: with this time, without an author and without history.
   */
  readonly receivedTime?: number;
}

export interface PersonName {
  readonly id: string;
  readonly firstName: string | null;
  readonly lastName: string | null;
}

/** A change ready to be written, and the item after it. Ids are database ids. */
export interface ItemResultQueryData {
  readonly query: Batch;
  readonly id: string;
  readonly listInstanceId: string;
  /** The lists to count with the change: the item's list and those above it, each after the lists below it. */
  readonly listsToCount: readonly string[];
  readonly updateTime: number;
  readonly completionTime: number | null;
  readonly personIdOnItemInteractionFromGlobal: string | null;
  /** Who gave the answer; null when it was cleared. */
  readonly person: PersonName | null;
  readonly listTemplate: TemplateOfList | null;
  /** Other items of the list that change because of the answer. */
  readonly dependent: DependentChanges;
  readonly resultDouble: number | null;
  readonly resultText: string | null;
  readonly isMarkedNA: boolean;
  readonly systemRecorded: boolean;
  readonly isDisplayed: number | null;
  readonly resultIdFromGlobal: string | null;
  readonly resultIdsFromGlobal: readonly string[] | null;
  /** The photos of the answer. */
  readonly resultCompanyFiles: readonly StoredMedia[];
  readonly peripheralId: string | null;
  readonly peripheralType: number | null;
  readonly itemResultHasItemFlags: readonly ActiveResultFlag[];
  readonly itemTemplate: RowOf<typeof ItemTemplate>;
  readonly auditCount: number;
  /** The list that the item's rule has called for, completed or not. */
  readonly correctiveActionList: RaisedList | null;
}

/**
 * The fields that screens need to show a changed item. Items that changed because of another have only some of them.
 */
export type ChangedItem = Pick<ItemResultQueryData, "id" | "listInstanceId" | "updateTime"> &
  Partial<Omit<ItemResultQueryData, "itemTemplate">> & {
    readonly itemTemplate: Pick<
      ItemResultQueryData["itemTemplate"],
      "id" | "type" | "itemTemplateFlagConditionSetId"
    >;
  };

/** What an answer changes in other items of its list. */
export interface DependentChanges {
  readonly statements: Batch;
  /** Items that are shown or hidden now. */
  readonly shownIds: readonly string[];
  readonly formulas: readonly (ChangedItem & Pick<FormulaRow, "formulaOutputFormat">)[];
}
