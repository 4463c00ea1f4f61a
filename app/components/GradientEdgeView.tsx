/*
 * Draws its children and after them a gradient band for each named edge, running from a
 * transparent form of the background to its full colour. A band lies either within the view or
 * just outside it, and the gradient turns round between the two, so that the full colour is at the
 * edge itself. The bands are placed absolutely and take no presses, so they neither move the
 * content nor block touches on it.
 */
import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { adjustTransparency, useAppTheme } from "./theme";

export const GradientPositions = { LEFT: "left", RIGHT: "right", TOP: "top", BOTTOM: "bottom" } as const;
type GradientPosition = (typeof GradientPositions)[keyof typeof GradientPositions];

interface Props {
  /**
   * The position is also the key of its band, so an edge may be named only once.
   */
  readonly gradientPositions?: readonly GradientPosition[];
  readonly gradientThickness?: number;
  /** Over the content, as for a strip that scrolls. Otherwise before the edge, as for a footer that content scrolls under. */
  readonly isInsideEdge?: boolean;
  readonly isGradientHidden?: boolean;
  /** What the edges fade into. */
  readonly color?: string;
  readonly style?: StyleProp<ViewStyle>;
  readonly testID?: string;
  readonly children?: ReactNode;
}

/** Its edges fade into the background, which says that there is more. */
export const GradientEdgeView = ({
  gradientPositions = [GradientPositions.TOP],
  gradientThickness = 24,
  isInsideEdge = false,
  isGradientHidden = false,
  color,
  style,
  testID,
  children,
}: Props) => {
  const { colors } = useAppTheme();
  const background = color ?? colors.background;
  return (
    <View testID={testID} style={style}>
      {children}
      {!isGradientHidden &&
        gradientPositions.map((position) => {
          const isAcross = position === "left" || position === "right";
          // For the position top and a thickness of 24, a band outside gets height 24, top -24 and
          // a gradient to the bottom; one inside gets top 0 and a gradient to the top.
          const band = {
            ...(isAcross ? styles.across : styles.along),
            [isAcross ? "width" : "height"]: gradientThickness,
            [position]: isInsideEdge ? 0 : -gradientThickness,
            backgroundImage: `linear-gradient(to ${isInsideEdge ? position : OPPOSITES[position]}, ${adjustTransparency(background, "00")}, ${background})`,
          };
          return <View key={position} style={band} />;
        })}
    </View>
  );
};

const OPPOSITES = { left: "right", right: "left", top: "bottom", bottom: "top" } as const;

const styles = {
  across: { position: "absolute", top: 0, bottom: 0, pointerEvents: "none" },
  along: { position: "absolute", left: 0, right: 0, pointerEvents: "none" },
} as const satisfies Record<string, ViewStyle>;
