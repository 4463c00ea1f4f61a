/*
 * Frames the drawing of one unit in a rounded square and sets a centred caption below it. The kind
 * of unit goes straight to UnitDrawing.
 */
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../../components";
import { UnitDrawing } from "../../components/UnitDrawing";

interface Props extends ComponentProps<typeof UnitDrawing> {
  readonly label: string;
}

/** A picture of a unit that shows where its sensor hangs. */
export const UnitPicture = ({ unit, label }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.example}>
      <View style={styles.picture}>
        <UnitDrawing unit={unit} />
      </View>
      <Text style={styles.label}>{label}</Text>
    </View>
  );
};

/**
 * The aspect ratio makes the height follow the width: in a column 300 wide the frame is 300 by
 * 300, in a wider one it stops at 400 by 400.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    example: { alignItems: "center", gap: 8 },
    picture: {
      width: "100%",
      maxWidth: 400,
      aspectRatio: 1,
      borderRadius: 16,
      backgroundColor: colors.surface,
    },
    label: { textAlign: "center" },
  });
