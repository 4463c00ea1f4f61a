/*
 * Picks the widget for a control's type from a table and passes the control's label, value and
 * options on to it. The widgets share one set of props, so a new type needs an entry here and a
 * component that takes them.
 */
import type { FunctionComponent } from "react";
import { type Control as ControlRecord, ControlType } from "../core/controls";
import { BoolControl } from "./BoolControl";
import { ColorControl } from "./ColorControl";
import { DividerControl } from "./DividerControl";
import { InfoControl } from "./InfoControl";
import { LabelControl } from "./LabelControl";
import { MultiSelectControl } from "./MultiSelectControl";
import { NumberControl } from "./NumberControl";
import { ObjectControl } from "./ObjectControl";
import { SelectControl } from "./SelectControl";
import { TextControl } from "./TextControl";

/** Each takes the values and options of its type. */
const WIDGETS: Readonly<Record<ControlType, FunctionComponent<never>>> = {
  [ControlType.Boolean]: BoolControl,
  [ControlType.Color]: ColorControl,
  [ControlType.Divider]: DividerControl,
  [ControlType.Info]: InfoControl,
  [ControlType.Label]: LabelControl,
  [ControlType.MultiSelect]: MultiSelectControl,
  [ControlType.Number]: NumberControl,
  [ControlType.Object]: ObjectControl,
  [ControlType.Select]: SelectControl,
  [ControlType.Text]: TextControl,
};

interface Props extends Omit<ControlRecord, "id"> {
  readonly onChange: (value: unknown) => void;
}

/** Draws nothing for an unknown type. */
export const Control = (props: Props) => {
  // The table is typed as complete, so the cast is what allows for a type that it lacks at run
  // time.
  const Widget = WIDGETS[props.type] as FunctionComponent<Props> | undefined;
  // The empty list comes before the props, so a control's own options replace it, and a choice
  // declared without them still has a list to go through.
  return Widget && <Widget options={[]} {...props} />;
};
