/*
 * Shows a group of joined buttons, once with a chosen button and an editable container style, and
 * once as a plain pair without a choice. The first sample keeps the index of the chosen button in
 * state, and a press on a button moves it.
 */
import { useState } from "react";
import { SegmentedButtonGroup } from "../../../components/SegmentedButtonGroup";
import { useObject } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const SegmentedButtonGroupSandbox = () => {
  // The default is given as JSON text, indented by two spaces so that it is easy to edit.
  const containerStyle = useObject("container style", JSON.stringify({ margin: 10 }, null, 2));
  const [activeIndex, setActiveIndex] = useState(0);
  return (
    <SegmentedButtonGroup
      buttons={["Role", "Name", "Time"].map((label, index) => ({
        label,
        // Each handler keeps the index of its own button, so pressing "Name" stores 1.
        onPress: () => setActiveIndex(index),
      }))}
      activeIndex={activeIndex}
      containerStyle={containerStyle}
    />
  );
};

/**
 * No activeIndex is passed here. The labels are bare signs, so the buttons carry spoken names as
 * well.
 */
const States = () => (
  <SamplePage>
    <Section title="Nothing is chosen, they only belong together">
      <SegmentedButtonGroup
        buttons={[
          { label: "−", accessibilityLabel: "Less", onPress: () => {} },
          { label: "+", accessibilityLabel: "More", onPress: () => {} },
        ]}
        containerStyle={{ width: 120 }}
      />
    </Section>
  </SamplePage>
);

const segmentedButtonGroup: SandboxEntry = {
  name: "Segmented Button Group",
  components: { SegmentedButtonGroup: SegmentedButtonGroupSandbox, States },
};

export default segmentedButtonGroup;
