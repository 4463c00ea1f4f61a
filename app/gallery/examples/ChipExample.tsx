/*
 * Shows selectable chips in two sizes that share one selection, followed by chips with icons and
 * chips that are pressless, disabled or too long for their line.
 */
import { useState } from "react";
import { Chip } from "../../components/Chip";
import { Section } from "../Section";

const DAYS = ["Monday", "Tuesday", "Wednesday", "Thursday", "Friday"];

export const ChipExample = () => {
  // One name serves both rows, so pressing Tuesday among the standard chips selects it among the
  // large ones too. Names are compared and also used as React keys, so the entries of `DAYS` must
  // differ.
  const [day, setDay] = useState(DAYS[0]);
  return (
    <>
      {(["standard", "large"] as const).map((size) => (
        <Section key={size} row title={size}>
          {DAYS.map((name) => (
            <Chip key={name} size={size} selected={name === day} onPress={() => setDay(name)}>
              {name}
            </Chip>
          ))}
        </Section>
      ))}
      <Section row title="With icons">
        <Chip icon="information-outline" textUppercase onPress={() => {}}>
          Sensor
        </Chip>
        <Chip trailingIcon="menu-down" selected allowPressWhenSelected onPress={() => {}}>
          All locations
        </Chip>
      </Section>
      <Section row title="States">
        <Chip>Without a press</Chip>
        <Chip disabled onPress={() => {}}>
          Disabled
        </Chip>
        <Chip onPress={() => {}}>
          A very long label that does not fit into the width of a phone and is cut to one line
        </Chip>
      </Section>
    </>
  );
};
