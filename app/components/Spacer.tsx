import { type DimensionValue, type StyleProp, View, type ViewStyle } from "react-native";

interface Props {
  readonly type: "vertical" | "horizontal" | "both";
  readonly size: DimensionValue;
  readonly style?: StyleProp<ViewStyle>;
}

/** Room between two things whose parent cannot have a `gap`. */
export const Spacer = ({ type, size, style }: Props) => (
  <View style={[type !== "horizontal" && { height: size }, type !== "vertical" && { width: size }, style]} />
);
