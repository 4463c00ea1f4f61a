/*
 * Draws options as chips that wrap onto further lines, for single and multiple choices alike. It
 * holds no choice itself: the caller says which chips are selected and what a press does.
 */
import { StyleSheet, View } from "react-native";
import type { Option, OptionValue } from "../core/controls";
import { Chip } from "../frame/Chip";
import { FormItem } from "./FormItem";

interface Props {
  readonly label: string;
  /**
   * Chips are keyed by position, so options may share a label or value.
   */
  readonly options: readonly Option<OptionValue>[];
  readonly checkIsSelected: (value: OptionValue) => boolean;
  readonly onPress: (value: OptionValue) => void;
}

export const ChipRow = ({ label, options, checkIsSelected, onPress }: Props) => (
  <FormItem label={label}>
    <View style={styles.row}>
      {options.map(({ label: text, value }, index) => (
        <Chip key={index} text={text} isSelected={checkIsSelected(value)} onPress={() => onPress(value)} />
      ))}
    </View>
  </FormItem>
);

const styles = StyleSheet.create({ row: { flexDirection: "row", flexWrap: "wrap", columnGap: 4 } });
