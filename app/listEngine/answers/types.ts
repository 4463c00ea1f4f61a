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

/** One change of one item. Which result field carries the answer follows the item's type. Ids are global ids. */
export interface ItemResultChange {
  readonly itemResultId: string;
  readonly resultDouble?: number | null;
  readonly resultText?: string | null;
  readonly resultId?: string | null;
  readonly resultIds?: readonly string[] | null;
  /** What becomes of the photos of a photo item; the others stay. */
  readonly photos?: readonly PhotoChange[] | null;
  readonly isMarkedNA?: boolean | null;
  /** Unix seconds; null leaves the item incomplete. */
  readonly itemCompletionTimestamp?: number | null;
  /** Why an answer on record was changed. */
  readonly auditComment?: string | null;
  readonly peripheral?: MeasuringDevice | null;
  /** Spelled as the server spells it. */
  readonly correctActionListIntanceId?: string | null;
  /** The system filled the answer in, not a person. */
  readonly systemRecorded?: boolean | null;
}

/** For whom and where a change is written, with database ids. */
export interface ChangeContext {
  readonly personId: string | null;
  readonly locationId?: string | null;
  readonly companyId?: string | null;
  readonly deviceId?: string | null;
}

export interface PersonName {
  readonly id: string;
  readonly firstName: string | null;
  readonly lastName: string | null;
}

/** A change that is ready to be written, and the item as it will be afterwards. Ids are database ids. */
export interface ItemResultQueryData {
  readonly query: Batch;
  readonly id: string;
  readonly listInstanceId: string;
  /** The item's list and those above it, each after the lists below it. They are counted with the change. */
  readonly listsToCount: readonly string[];
  readonly updateTime: number;
  readonly completionTime: number | null;
  readonly personIdOnItemInteractionFromGlobal: string | null;
  /** Who gave the answer; nobody when there is none any more. */
  readonly person: PersonName | null;
  readonly listTemplate: TemplateOfList | null;
  /** Items that change in consequence, with the answer. */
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
  /** What the item's rule has called for, also when it is done. */
  readonly correctiveActionList: RaisedList | null;
}

/** What an answer needs to be shown. Items that changed in consequence of another know less of themselves. */
export type ChangedItem = Pick<ItemResultQueryData, "id" | "listInstanceId" | "updateTime"> &
  Partial<Omit<ItemResultQueryData, "itemTemplate">> & {
    readonly itemTemplate: Pick<
      ItemResultQueryData["itemTemplate"],
      "id" | "type" | "itemTemplateFlagConditionSetId"
    >;
  };

/** What changes with an answer in its list. */
export interface DependentChanges {
  readonly statements: Batch;
  /** Items that appear or go. */
  readonly shownIds: readonly string[];
  readonly formulas: readonly (ChangedItem & Pick<FormulaRow, "formulaOutputFormat">)[];
}
