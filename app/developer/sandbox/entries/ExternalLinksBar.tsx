/*
 * Shows the links bar with 2, 3, 4 and 6 links, to compare how it lays out different counts. Each
 * section takes the first entries of one list, and presses do nothing.
 */
import { ExternalLinksBar } from "../../../help/components/ExternalLinksBar";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

/**
 * The index becomes the id, so "Order produce" has "0". The entry with "no-such-icon" stands
 * fourth and so appears in the sections with 4 and 6 links, but not in the shorter ones.
 */
const LINKS = [
  { name: "Order produce", iconName: "cart-outline" },
  { name: "Guest reviews", iconName: "star-outline" },
  { name: "Pay stubs", iconName: "currency-usd" },
  { name: "Uniforms", iconName: "no-such-icon" },
  { name: "Weather", iconName: "thermometer" },
  { name: "Menu", iconName: "food" },
].map((link, id) => ({ ...link, id: String(id), uri: "https://example.com" }));

const States = () => (
  <SamplePage>
    {[2, 3, 4, 6].map((count) => (
      <Section key={count} title={`${count} links`}>
        <ExternalLinksBar links={LINKS.slice(0, count)} onPress={() => {}} />
      </Section>
    ))}
  </SamplePage>
);

const externalLinksBar: SandboxEntry = { name: "External Links Bar", components: { States } };

export default externalLinksBar;
