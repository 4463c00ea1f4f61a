/*
 * Shows the progress bar in two states: with a known share, where 0.4 means 40 percent, and
 * without the progress prop, for work of unknown extent.
 */
import { ProgressBar } from "../../../components/ProgressBar";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const States = () => (
  <SamplePage>
    <Section title="So much is done">
      <ProgressBar accessibilityLabel="Download" progress={0.4} />
    </Section>
    <Section title="Nobody knows how much">
      <ProgressBar accessibilityLabel="Download" />
    </Section>
  </SamplePage>
);

const progressBar: SandboxEntry = { name: "ProgressBar", components: { States } };

export default progressBar;
