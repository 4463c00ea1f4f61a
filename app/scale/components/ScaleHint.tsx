import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../components";
import { FindDevices } from "../../components/FindDevices";
import { t } from "../../core/translator";

interface Props extends Omit<ComponentProps<typeof Text>, "children" | "role"> {
  /** What people have to do at the scale. Missing while none is connected. */
  readonly hint?: string;
}

/** Browsers forget most scales that are pulled out. So whoever reads that theirs is gone can choose it again. */
export const ScaleHint = ({ hint, ...text }: Props) => (
  <View style={styles.line}>
    <Text role="status" {...text}>
      {hint ?? t("Scale not connected.")}
    </Text>
    {hint === undefined && <FindDevices kind="scale" />}
  </View>
);

const styles = StyleSheet.create({
  line: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "center",
    columnGap: 16,
    padding: 8,
  },
});
