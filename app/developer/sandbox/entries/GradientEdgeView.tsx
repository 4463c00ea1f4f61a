/*
 * Shows the gradient edge around a single touchable, around a footer below a scrolling list, and
 * at both ends of a horizontal strip. In the strip the scroll view is a child of the gradient
 * view, while in the footer example the two are siblings.
 */
import { ScrollView, StyleSheet } from "react-native";
import { Button, layoutMetrics, Surface, Text, Touchable, useAppTheme } from "../../../components";
import { GradientEdgeView } from "../../../components/GradientEdgeView";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const GradientEdgeViewSandbox = () => (
  <GradientEdgeView>
    <Touchable style={styles.touchable}>
      <Text>Press me</Text>
    </Touchable>
  </GradientEdgeView>
);

/**
 * Built once at load and used by both scroll views, which is possible because React elements are
 * immutable. The list never changes order, so the index will do as key.
 */
const STEPS = Array.from({ length: 14 }, (_, index) => <Text key={index}>Step {index + 1}</Text>);

const States = () => {
  // The footer's gradient takes its colour from the theme, so it follows a change of theme.
  const { colors } = useAppTheme();
  return (
    <SamplePage>
      <Section title="Content that fades below a footer">
        <Surface style={styles.frame}>
          <ScrollView contentContainerStyle={styles.text}>{STEPS}</ScrollView>
          <GradientEdgeView color={colors.surface} style={styles.text}>
            <Button size="large">Submit request</Button>
          </GradientEdgeView>
        </Surface>
      </Section>
      <Section title="At the ends of a strip">
        <GradientEdgeView isInsideEdge gradientThickness={32} gradientPositions={["left", "right"]}>
          <ScrollView horizontal contentContainerStyle={styles.strip}>
            {STEPS}
          </ScrollView>
        </GradientEdgeView>
      </Section>
    </SamplePage>
  );
};

/**
 * In the frame of 220, padding and the 13 gaps of 8 between the steps already take 32 + 104 = 136.
 * The 84 left are too few for 14 lines of text, so the list has to scroll.
 */
const styles = StyleSheet.create({
  touchable: { minHeight: layoutMetrics.touchTarget, justifyContent: "center", paddingHorizontal: 16 },
  frame: { height: 220 },
  text: { padding: 16, gap: 8 },
  strip: { gap: 24, paddingVertical: 8 },
});

const gradientEdgeView: SandboxEntry = {
  name: "BlurView",
  components: { GradientEdgeViewSandbox, States },
};

export default gradientEdgeView;
