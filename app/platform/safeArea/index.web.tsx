import { View, type ViewStyle } from "react-native";
import type { SafeArea as Type } from "./types";

export const SafeArea: Type = ({ style, ...rest }) => <View {...rest} style={[EDGES, style]} />;

const EDGES = {
  paddingTop: "env(safe-area-inset-top)",
  paddingRight: "env(safe-area-inset-right)",
  paddingBottom: "env(safe-area-inset-bottom)",
  paddingLeft: "env(safe-area-inset-left)",
} as ViewStyle;
