/*
 * One page with two checkboxes: the first is controlled by local state and starts ticked, the
 * second is disabled with a fixed value of true, whatever the state is.
 */
import { useState } from "react";
import { Checkbox } from "../../../components";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const States = () => {
  const [isOn, setIsOn] = useState(true);
  return (
    <SamplePage>
      <Checkbox label="Sounds" value={isOn} onValueChange={setIsOn} />
      <Checkbox disabled label="Disabled" value onValueChange={setIsOn} />
    </SamplePage>
  );
};

const checkbox: SandboxEntry = { name: "Checkbox", components: { States } };

export default checkbox;
