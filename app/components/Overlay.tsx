import { StyleSheet, View, type ViewProps } from "react-native";
import { useAppTheme } from "./theme";

interface Props extends ViewProps {
  readonly centerContent?: boolean;
  /** Darkens what is below the overlay. */
  readonly muted?: boolean;
}

/** Lies over its parent and takes its touches. */
export const Overlay = ({ centerContent = false, muted = false, style, ...rest }: Props) => {
  const { dark, colors } = useAppTheme();
  return (
    <View
      {...rest}
      style={[
        StyleSheet.absoluteFill,
        centerContent && styles.centred,
        muted && { backgroundColor: dark ? "#000000B3" : colors.white4 },
        style,
      ]}
    />
  );
};

const styles = StyleSheet.create({ centred: { alignItems: "center", justifyContent: "center" } });
