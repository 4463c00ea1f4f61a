/*
 * Shows the picker with a range of times and writes the chosen one below it, where a screen reader
 * announces each change.
 */
import { useState } from "react";
import { Text } from "../../../components";
import { buildTimeRange, ValuePicker } from "../../../components/time";
import { fromSeconds } from "../../../core/time";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const ValuePickerSandbox = () => {
  // Built once by the initializer, so the choices do not move between renderings and the selected
  // timestamp stays one of the same range.
  const [range] = useState(() => buildTimeRange());
  const [until, setUntil] = useState(range.selectedTimestamp);
  return (
    <SamplePage>
      <ValuePicker {...range} accessibilityLabel="Until" value={until} onValueChange={setUntil} />
      <Text aria-live="polite">Until {fromSeconds(until).format("MMM D, h:mm A")}</Text>
    </SamplePage>
  );
};

const valuePicker: SandboxEntry = { name: "Value Picker", components: { ValuePickerSandbox } };

export default valuePicker;
