import { BottomSheet as Frame } from "./BottomSheet";
import { Action, ButtonRow, ConfirmationDialog, RowItem } from "./parts";
import { SheetHeader } from "./SheetHeader";

export const BottomSheet = Object.assign(Frame, {
  Header: SheetHeader,
  RowItem,
  ButtonRow,
  ConfirmationDialog,
  Action,
});
