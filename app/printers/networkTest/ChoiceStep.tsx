import { type ComponentProps, useState } from "react";
import { SpecialSelectGroup } from "../../components/SpecialSelectGroup";
import { NextButton } from "./NextButton";
import { TestStep } from "./TestStep";

interface Props<Value extends string> extends ComponentProps<typeof TestStep> {
  readonly options: readonly { readonly value: Value; readonly label: string }[];
  /** Called with the chosen value, or null if nothing was chosen. */
  readonly onNext: (value: Value | null) => void;
}

/** A step in which people choose one of several options. */
export const ChoiceStep = <Value extends string>({ options, onNext, ...step }: Props<Value>) => {
  const [selected, setSelected] = useState<Value | null>(null);
  return (
    <TestStep {...step}>
      <SpecialSelectGroup items={options} onValueChange={setSelected} accessibilityLabel={step.title} />
      <NextButton onPress={() => onNext(selected)} />
    </TestStep>
  );
};
