import type { ComponentType } from "react";
import { BadgeExample } from "./examples/BadgeExample";
import { BarExample } from "./examples/BarExample";
import { BottomSheetExample } from "./examples/BottomSheetExample";
import { ButtonExample } from "./examples/ButtonExample";
import { CameraExample } from "./examples/CameraExample";
import { ChipExample } from "./examples/ChipExample";
import { CollapsibleAppBarExample } from "./examples/CollapsibleAppBarExample";
import { DataGridExample } from "./examples/DataGridExample";
import { DateExample } from "./examples/DateExample";
import { DialogExample } from "./examples/DialogExample";
import { DrawerExample } from "./examples/DrawerExample";
import { ErrorExample } from "./examples/ErrorExample";
import { FrameExample } from "./examples/FrameExample";
import { HelpExample } from "./examples/HelpExample";
import { ImageExample } from "./examples/ImageExample";
import { MenuExample } from "./examples/MenuExample";
import { MessageExample } from "./examples/MessageExample";
import { NumberPadExample } from "./examples/NumberPadExample";
import { PeopleExample } from "./examples/PeopleExample";
import { ReorderExample } from "./examples/ReorderExample";
import { ScheduleExample } from "./examples/ScheduleExample";
import { SelectDrawerExample } from "./examples/SelectDrawerExample";
import { SelectionExample } from "./examples/SelectionExample";
import { SettingsExample } from "./examples/SettingsExample";
import { TextExample } from "./examples/TextExample";
import { TimeExample } from "./examples/TimeExample";
import { WebPageExample } from "./examples/WebPageExample";

/** One line for each file of controls, in alphabetical order. */
export const EXAMPLES: readonly { readonly title: string; readonly component: ComponentType }[] = [
  { title: "Badges", component: BadgeExample },
  { title: "Bars", component: BarExample },
  { title: "Bottom sheets", component: BottomSheetExample },
  { title: "Buttons", component: ButtonExample },
  { title: "Camera", component: CameraExample },
  { title: "Chips", component: ChipExample },
  { title: "Collapsible app bar", component: CollapsibleAppBarExample },
  { title: "Data grid", component: DataGridExample },
  { title: "Dates", component: DateExample },
  { title: "Dialogs", component: DialogExample },
  { title: "Drawers", component: DrawerExample },
  { title: "Errors", component: ErrorExample },
  { title: "Frames and waiting", component: FrameExample },
  { title: "Help", component: HelpExample },
  { title: "Images and floating buttons", component: ImageExample },
  { title: "Menus", component: MenuExample },
  { title: "Messages", component: MessageExample },
  { title: "Number pad", component: NumberPadExample },
  { title: "People", component: PeopleExample },
  { title: "Reordering", component: ReorderExample },
  { title: "Schedule", component: ScheduleExample },
  { title: "Select drawers", component: SelectDrawerExample },
  { title: "Selection", component: SelectionExample },
  { title: "Settings and grids", component: SettingsExample },
  { title: "Text and icons", component: TextExample },
  { title: "Times", component: TimeExample },
  { title: "Web pages", component: WebPageExample },
];
