import type { RadioOption } from "../RadioButtons";
import type { RadioValue } from "../RadioButtons/RadioButton";
import { SectionalSelectDrawer, type SelectDrawerProps } from "./SectionalSelectDrawer";

interface Props<Value extends RadioValue> extends SelectDrawerProps<Value> {
  readonly options: readonly RadioOption<Value>[];
}

/** A drawer to choose one of many values. */
export const SingleSelectDrawer = <Value extends RadioValue>({ options, ...rest }: Props<Value>) => (
  <SectionalSelectDrawer {...rest} sections={[{ data: options }]} />
);
