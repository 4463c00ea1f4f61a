import { useState } from "react";
import { Divider } from "../../../../components";
import { Drawer } from "../../../../components/Drawer";
import type { PopupProps } from "../../../../components/portal/host";
import { SingleSelectRadioButtons } from "../../../../components/RadioButtons";
import type { RadioOption, RadioValue } from "../../../../components/RadioButtons/RadioButton";

interface Props<Value extends RadioValue> extends PopupProps {
  readonly title: string;
  readonly options: readonly RadioOption<Value>[];
  readonly value: Value | null | undefined;
  readonly onChoose: (value: Value) => void;
  /** Asks before a choice that ends alerts is saved. */
  readonly ask?: (value: Value) => Promise<boolean>;
}

/**
 * A setting with one choice. A press saves it and closes the drawer, which still shows the choice while it slides out.
 */
export const RadioSettings = <Value extends RadioValue>({
  title,
  options,
  value,
  onChoose,
  ask,
  open,
  requestClose,
  cancel,
}: Props<Value>) => {
  const [chosen, setChosen] = useState<Value | null>(null);
  const choose = async (next: Value) => {
    if (!open || chosen !== null || (ask && !(await ask(next)))) return;
    setChosen(next);
    onChoose(next);
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={title} onClose={requestClose} />
      <Divider />
      <SingleSelectRadioButtons
        accessibilityLabel={title}
        data={options}
        value={chosen ?? value}
        onValueChange={(next) => void choose(next)}
      />
    </Drawer>
  );
};
