import type { CommitChange } from "../../saving/types";
import type { ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";

/** What the menu of an item, and everything that opens from it, gets. */
export interface ItemMenuProps {
  readonly itemResult: ItemResultRecord;
  readonly listInstance: ListInstanceRecord;
  readonly getItemResults: () => readonly ItemResultRecord[];
  readonly commit: CommitChange;
  readonly openNumberPad?: (itemResultId: string) => void;
}
