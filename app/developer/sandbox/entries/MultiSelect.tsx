/*
 * Shows a MultiSelect over the sample shelves, with the selection held here and passed back in
 * after each change.
 */
import { useState } from "react";
import { defaultIconExtractor, MultiSelect } from "../../../components/MultiSelect";
import { SHELVES } from "../samples/shelves";
import type { SandboxEntry } from "../types";

const MultiSelectSandbox = () => {
  // Holds ids as idExtractor returns them, not whole shelves, so the shelves with the values 1 and
  // 4 start out selected.
  const [shelves, setShelves] = useState<readonly string[]>(["1", "4"]);
  return (
    <MultiSelect
      data={SHELVES}
      idExtractor={({ value }) => value}
      labelExtractor={({ label }) => label}
      descriptionExtractor={({ details }) => details}
      iconExtractor={defaultIconExtractor}
      selected={shelves}
      onChange={setShelves}
    />
  );
};

const multiSelect: SandboxEntry = { name: "MultiSelect", components: { MultiSelectSandbox } };

export default multiSelect;
