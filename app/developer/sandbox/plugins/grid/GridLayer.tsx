/*
 * Draws the grid over the whole area of its parent, in a colour that stands out from what lies
 * beneath. GridLayer works from its props alone, while GridContainer feeds it from the plugin's
 * context.
 */
import { use, useState } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";
import { useAppTheme } from "../../../../components/theme";
import { useShownBackdrop } from "../backdrop/backdropPlugin";
import { getGridPath, type GridType } from "./gridPath";
import { GridPluginContext } from "./GridPluginContext";

interface Props {
  readonly size?: number;
  readonly color?: string;
  readonly type?: GridType;
}

export const GridLayer = ({ size = 20, color, type = "line" }: Props) => {
  const { dark } = useAppTheme();
  const backdrop = useShownBackdrop();
  // A chosen backdrop counts before the theme: on white or gray the grid is dark even in a dark
  // theme.
  const isOnDark = backdrop ? backdrop === "black" : dark;
  // The size is unknown until the first layout, so no path is made before then.
  const [{ width, height }, setMeasures] = useState({ width: 0, height: 0 });
  return (
    <View onLayout={({ nativeEvent }) => setMeasures(nativeEvent.layout)} style={styles.layer}>
      {width > 0 && height > 0 && (
        <Svg width={width} height={height}>
          <Path
            d={getGridPath({ type, size, width, height })}
            fill={color ?? (isOnDark ? "rgba(255, 255, 255, 0.15)" : "rgba(0, 0, 0, 0.15)")}
          />
        </Svg>
      )}
    </View>
  );
};

export const GridContainer = () => {
  const { enabled, disabled, size, color, type } = use(GridPluginContext);
  return enabled && !disabled && <GridLayer size={size} color={color} type={type} />;
};

/**
 * Lets touches through to the component beneath.
 */
const styles = StyleSheet.create({ layer: { position: "absolute", inset: 0, pointerEvents: "none" } });
