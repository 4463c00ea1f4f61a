import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useDimensions } from "../../../components";
import { t } from "../../../core/translator";
import { useLeaving, useWayBack } from "../../../router";

interface Props {
  readonly close: () => void;
  /** Shown at the other end of the header. */
  readonly children?: ReactNode;
}

/** Its button closes the record, as does the "Back" of the browser or the device. */
export const DetailHeader = ({ close, children }: Props) => {
  const { isMobile } = useDimensions();
  const leave = useLeaving(close);
  useWayBack(leave);
  return (
    <View style={styles.row}>
      <IconButton
        iconName={isMobile ? "arrow-left" : "close"}
        accessibilityLabel={isMobile ? t("Go back") : t("Close")}
        onPress={leave}
      />
      {children}
    </View>
  );
};

const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    padding: 8,
  },
});
