/*
 * Shows settings rows with a text, a button, a slider or a switch at their side, some of them
 * disabled with a message that says why. The switches share one object of values and one handler,
 * while the volume has its own state.
 */
import { useState } from "react";
import { Button, Surface, Text } from "../../../components";
import { SplitRow, SwitchRow } from "../../../components/settingsRows";
import { Slider } from "../../../components/Slider";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const States = () => {
  const [values, setValues] = useState({ sounds: true, speech: false });
  // Written by onSlidingComplete, so the positions passed during a drag do not reach this state.
  const [volume, setVolume] = useState(0.4);
  // The name picks the field to replace and the spread keeps the others: turning speech on leaves
  // sounds as it was. Its type allows only the keys of values, so a new switch needs an entry
  // there first.
  const change = (name: keyof typeof values, value: boolean) => setValues({ ...values, [name]: value });
  return (
    <SamplePage>
      <Surface>
        <SplitRow title="Language" description="For this person" onRowPress={() => {}}>
          <Text>English</Text>
        </SplitRow>
        <SplitRow isDisabled disabledMessage="Only a manager can change this" title="Time zone">
          <Button outlined>Change</Button>
        </SplitRow>
        <SplitRow title="Volume">
          <Slider
            accessibilityLabel="Volume"
            value={volume}
            step={0.05}
            onSlidingComplete={setVolume}
            style={{ width: 250 }}
          />
        </SplitRow>
        <SwitchRow
          name="sounds"
          title="Sounds"
          details="Play a sound when a list is due"
          value={values.sounds}
          onSwitchChange={change}
          toggleOnContent={<Text style={{ padding: 16 }}>Shown while the switch is on</Text>}
        />
        <SwitchRow
          isDisabled
          name="speech"
          title="Speech"
          disabledMessage="This device cannot speak"
          value={values.speech}
          onSwitchChange={change}
        />
      </Surface>
    </SamplePage>
  );
};

const settingsRows: SandboxEntry = { name: "Settings Rows", components: { States } };

export default settingsRows;
