/*
 * Draws a wrapping row of chips and hands the text of the pressed one to the caller, who decides
 * what to do with it.
 */
import { StyleSheet, View } from "react-native";
import { Chip } from "../../components/Chip";
import { t } from "../../core/translator";

interface Props {
  /**
   * The same text may occur twice, because the key of a chip also contains its index.
   */
  readonly options: readonly string[];
  readonly onChipPress: (text: string) => void;
}

/** Usual reasons to tap in place of typing. */
export const QuickReasonResponseChips = ({ options, onChipPress }: Props) => (
  <View style={styles.row}>
    {options.map((chipText, index) => (
      <Chip
        key={`${chipText} ${index}`}
        accessibilityLabel={t("Quick reason response - %{chipText}", { chipText })}
        onPress={() => onChipPress(chipText)}
      >
        {chipText}
      </Chip>
    ))}
  </View>
);

const styles = StyleSheet.create({ row: { flexDirection: "row", flexWrap: "wrap" } });
