import type { ComponentType } from "react";
import { BadgeExample } from "./examples/BadgeExample";
import { ButtonExample } from "./examples/ButtonExample";
import { ChipExample } from "./examples/ChipExample";
import { SelectionExample } from "./examples/SelectionExample";
import { TextExample } from "./examples/TextExample";

/** One line for each file of controls, in alphabetical order. */
export const EXAMPLES: readonly { readonly title: string; readonly component: ComponentType }[] = [
  { title: "Badges", component: BadgeExample },
  { title: "Buttons", component: ButtonExample },
  { title: "Chips", component: ChipExample },
  { title: "Selection", component: SelectionExample },
  { title: "Text and icons", component: TextExample },
];
