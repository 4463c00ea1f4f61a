import type { ReactNode } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { useDimensions } from "../../../components";
import { GradientEdgeView, GradientPositions } from "../../../components/GradientEdgeView";
import { ViewAllButton } from "../../components/ViewAllButton";

interface Props {
  readonly onViewAllPress: () => void;
  readonly children: ReactNode;
}

const EDGES = [GradientPositions.LEFT, GradientPositions.RIGHT];

/** The first cards of a longer list, side by side. */
export const CardStrip = ({ onViewAllPress, children }: Props) => (
  <GradientEdgeView
    gradientPositions={EDGES}
    gradientThickness={OUTSIDE}
    isInsideEdge
    isGradientHidden={useDimensions().isMobile}
    style={styles.strip}
  >
    <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.cards}>
      {children}
      <ViewAllButton onPress={onViewAllPress} style={styles.viewAll} />
    </ScrollView>
  </GradientEdgeView>
);

/** The strip scrolls past the edges of the page's column, up to those of the screen. */
const OUTSIDE = 16;

const styles = StyleSheet.create({
  strip: { marginHorizontal: -OUTSIDE },
  cards: { gap: 8, paddingHorizontal: OUTSIDE },
  viewAll: { width: 124 },
});
