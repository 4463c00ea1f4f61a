/*
 * Previews the loading indicators: a plain loader and a progressive one under controls, then a
 * page of fixed examples that adds the progress bar. The three components share no state.
 */
import { StyleSheet, View } from "react-native";
import { Button, Loader } from "../../../components";
import { LoaderProgressive } from "../../../components/LoaderProgressive";
import { ProgressBar } from "../../../components/ProgressBar";
import { useBoolean, useNumber, useSelect, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const LoaderSandbox = () => {
  const delay = useNumber("Delay", 1000);
  const namedSize = useSelect("Size as enum", "large", ["small", "large"]);
  // Zero means that no number is chosen: size || namedSize then falls through to the named size.
  // So 0 with large gives large, while 48 gives 48 and the named size is ignored.
  const size = useNumber("Size as Number", 0);
  const hasChildren = useBoolean("Show children", false);
  return (
    <Loader delay={delay} size={size || namedSize}>
      {hasChildren && <Button>Try Again</Button>}
    </Loader>
  );
};

/**
 * The control hooks sit in the props, so none of them may become conditional. Each control is
 * labelled with the name of the prop it feeds.
 */
const LoaderProgressiveSandbox = () => (
  <View style={styles.centred}>
    <LoaderProgressive
      firstLoadMessage={useText("firstLoadMessage", "This is taking longer than expected.")}
      secondLoadMessage={useText(
        "secondLoadMessage",
        "Check your internet connection and contact your Kevra admin if the issue persists.",
      )}
      durationTimeoutTrigger={useNumber("durationTimeoutTrigger", 4000)}
    />
  </View>
);

/**
 * The first loader has no props and so shows the defaults. The progressive one has a trigger of
 * 1000, a quarter of the 4000 that the controls start with.
 */
const States = () => (
  <SamplePage>
    <Section title="For a moment">
      <Loader />
    </Section>
    <Section title="With and without a measure">
      <ProgressBar accessibilityLabel="Download" progress={0.4} />
      <ProgressBar accessibilityLabel="Download" />
    </Section>
    <Section title="For longer">
      <LoaderProgressive durationTimeoutTrigger={1000} />
    </Section>
  </SamplePage>
);

const styles = StyleSheet.create({ centred: { flex: 1, justifyContent: "center" } });

const loader: SandboxEntry = {
  name: "Loader",
  components: { Loader: LoaderSandbox, "Loader Progressive": LoaderProgressiveSandbox, States },
};

export default loader;
