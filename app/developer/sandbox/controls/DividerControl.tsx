/*
 * Draws a thin line in the theme's divider colour, without label or value.
 */
import { View } from "react-native";
import { useTheme } from "../core/theme";

export const DividerControl = () => (
  <View style={{ height: 1, backgroundColor: useTheme().colors.divider }} />
);
