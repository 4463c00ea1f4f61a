/*
 * Shows a thin progress bar in two ways: one follows a number typed in the controls, the other
 * moves on by a button.
 */
import { useState } from "react";
import { StyleSheet } from "react-native";
import { Button, useAppTheme } from "../../../components";
import { AnimatedProgressBar } from "../../../components/AnimatedProgressBar";
import { useNumber } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const Bar = ({ progress }: { readonly progress: number }) => {
  const { colors } = useAppTheme();
  return (
    <AnimatedProgressBar
      progress={progress}
      trackStyle={[styles.track, { backgroundColor: colors.gray100 }]}
      barStyle={[styles.bar, { backgroundColor: colors.blue500 }]}
    />
  );
};

/**
 * The control counts in percent and the bar in fractions, so 25 becomes 0.25. Nothing here limits
 * the number to between 0 and 100.
 */
const AnimatedProgressBarSandbox = () => <Bar progress={useNumber("progress", 0) / 100} />;

const States = () => {
  // Each press adds 0.3 and wraps round at 1.1: 0.2, 0.5, 0.8, then 0. With a remainder by 1, a
  // full bar could not be shown, since 1 would become 0.
  const [progress, setProgress] = useState(0.2);
  return (
    <SamplePage>
      <Section title="It glides">
        <Bar progress={progress} />
        <Button outlined onPress={() => setProgress((progress + 0.3) % 1.1)}>
          Further
        </Button>
      </Section>
    </SamplePage>
  );
};

const styles = StyleSheet.create({
  track: {
    width: "100%",
    maxWidth: 512,
    alignItems: "center",
    justifyContent: "center",
    marginVertical: 30,
    borderRadius: 3,
  },
  bar: { height: 6, borderRadius: 3 },
});

const animatedProgressBar: SandboxEntry = {
  name: "AnimatedProgressBar",
  components: { AnimatedProgressBarSandbox, States },
};

export default animatedProgressBar;
