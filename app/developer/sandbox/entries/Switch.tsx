/*
 * Shows switches that work and switches that are disabled. The switches keep no state of their own
 * here: the sample holds one boolean, and both working switches are drawn from it.
 */
import { useState } from "react";
import { Switch } from "../../../components/Switch";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const States = () => {
  // While this is true, Sounds is on and Silence off. Pressing Silence sets it to false, which
  // turns both over.
  const [isOn, setIsOn] = useState(true);
  return (
    <SamplePage>
      <Section row title="One the opposite of the other">
        <Switch accessibilityLabel="Sounds" value={isOn} onValueChange={setIsOn} />
        <Switch accessibilityLabel="Silence" value={!isOn} onValueChange={() => setIsOn(!isOn)} />
      </Section>
      <Section row title="Disabled">
        <Switch disabled accessibilityLabel="Disabled, on" value onValueChange={setIsOn} />
        <Switch disabled accessibilityLabel="Disabled, off" value={false} onValueChange={setIsOn} />
      </Section>
    </SamplePage>
  );
};

const switchEntry: SandboxEntry = { name: "Switch", components: { States } };

export default switchEntry;
