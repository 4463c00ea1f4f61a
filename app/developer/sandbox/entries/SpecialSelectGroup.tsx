/*
 * Shows a titled group of two choices about the use of a device, each with an icon and a
 * description.
 */
import { SpecialSelectGroup } from "../../../components/SpecialSelectGroup";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

/**
 * The constant assertion keeps the values and icons as literal types and makes the list readonly.
 * Only the second item has a warning.
 */
const ITEMS = [
  {
    value: "shared",
    label: "Shared device",
    description: "For everybody at the location. People log in with their PIN.",
    icon: "tablet",
  },
  {
    value: "own",
    label: "My own device",
    description: "You stay signed in.",
    warning: "Keep it locked while you are away.",
    icon: "cellphone",
  },
] as const;

const SpecialSelectGroupSandbox = () => (
  <SamplePage>
    <SpecialSelectGroup
      accessibilityLabel="Use of the device"
      title="How is this device used?"
      items={ITEMS}
    />
  </SamplePage>
);

const specialSelectGroup: SandboxEntry = {
  name: "Special Select Group",
  components: { SpecialSelectGroupSandbox },
};

export default specialSelectGroup;
