/*
 * One page with the device finder for three kinds: printer, probe and scale. The kind is the only
 * prop passed, so any difference between them comes from the component itself.
 */
import { FindDevices } from "../../../components/FindDevices";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const Kinds = () => (
  <SamplePage>
    <Section row title="What a browser finds only when somebody asks">
      <FindDevices kind="printer" />
      <FindDevices kind="probe" />
      <FindDevices kind="scale" />
    </Section>
  </SamplePage>
);

const findDevices: SandboxEntry = { name: "FindDevices", components: { Kinds } };

export default findDevices;
