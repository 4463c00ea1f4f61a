/*
 * Shows the floating action button in four colour types, then small, with a label, disabled and
 * busy. None of them has a press handler, so the page is about looks.
 */
import { FAB } from "../../../components/FAB";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

/**
 * In the first row the type name is also the React key and the accessibility label. The busy
 * button sets disabled as well as loading.
 */
const States = () => (
  <SamplePage>
    <Section row title="Colours">
      {(["default", "contrast", "primary", "accent"] as const).map((type) => (
        <FAB key={type} type={type} icon="plus" accessibilityLabel={type} />
      ))}
    </Section>
    <Section row title="Small, with a label, disabled, busy">
      <FAB small icon="sync" accessibilityLabel="Small" />
      <FAB icon="send" label="Send" accessibilityLabel="Send" />
      <FAB disabled icon="plus" accessibilityLabel="Disabled" />
      <FAB disabled loading type="primary" icon="plus" accessibilityLabel="Busy" />
    </Section>
  </SamplePage>
);

const fab: SandboxEntry = { name: "FAB", components: { States } };

export default fab;
