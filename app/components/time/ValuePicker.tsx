import { View } from "react-native";
import { WheelPicker } from "./WheelPicker";

interface Props<Value> {
  readonly values: readonly Value[];
  readonly labels: readonly string[];
  /** The chosen value. If it isn't among the values, the first one is shown. */
  readonly value: Value;
  readonly onValueChange: (value: Value) => void;
  readonly isDisabled?: boolean;
  readonly accessibilityLabel?: string;
}

/** Chooses one of many values by their texts. */
export const ValuePicker = <Value,>({
  values,
  labels,
  value,
  onValueChange,
  isDisabled = false,
  accessibilityLabel,
}: Props<Value>) => (
  <View style={isDisabled && { opacity: 0.38 }}>
    <WheelPicker
      data={labels}
      accessibilityLabel={accessibilityLabel}
      selectedItemPosition={Math.max(0, values.indexOf(value))}
      onItemSelected={isDisabled ? undefined : (position) => onValueChange(values[position] ?? value)}
    />
  </View>
);
