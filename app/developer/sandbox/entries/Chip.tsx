/*
 * Shows chips in two pages. The first crosses two icon settings with the sizes, all unselected and
 * with a press handler that does nothing. The second makes a single choice among the weekdays,
 * then adds chips with icons, without a handler, disabled and with an overlong label. Both walk
 * the same size list, so a size added there appears in both.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Divider, Text } from "../../../components";
import { Chip } from "../../../components/Chip";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const noop = () => {};
const SIZES = ["standard", "large"] as const;
/**
 * Whatever stands beside the title is spread onto the chip as props: the first entry passes no
 * icon at all, the second passes "check". Titles also serve as React keys and must stay distinct.
 */
const SECTIONS = [{ title: "No icons" }, { title: "With icons", icon: "check" }] as const;

const ChipSandbox = () => (
  <SamplePage>
    {SECTIONS.map(({ title, ...rest }) => (
      <View key={title} style={styles.section}>
        <Text style={styles.title}>{title}</Text>
        <Divider />
        {SIZES.map((size) => (
          <Chip
            key={size}
            {...rest}
            size={size}
            selected={false}
            accessibilityLabel="testChip"
            onPress={noop}
          >
            Chip
          </Chip>
        ))}
      </View>
    ))}
  </SamplePage>
);

const DAYS = ["Monday", "Tuesday", "Wednesday", "Thursday", "Friday"];

const States = () => {
  // The rows of both sizes read this one value, so pressing Tuesday in the standard row selects it
  // in the large row as well.
  const [day, setDay] = useState(DAYS[0]);
  return (
    <SamplePage>
      {SIZES.map((size) => (
        <Section key={size} row title={size}>
          {DAYS.map((name) => (
            <Chip key={name} size={size} selected={name === day} onPress={() => setDay(name)}>
              {name}
            </Chip>
          ))}
        </Section>
      ))}
      <Section row title="With icons">
        <Chip icon="information-outline" textUppercase onPress={noop}>
          Sensor
        </Chip>
        <Chip trailingIcon="menu-down" selected allowPressWhenSelected onPress={noop}>
          All locations
        </Chip>
      </Section>
      <Section row title="States">
        <Chip>Without a press</Chip>
        <Chip disabled onPress={noop}>
          Disabled
        </Chip>
        <Chip onPress={noop}>
          A very long label that does not fit into the width of a phone and is cut to one line
        </Chip>
      </Section>
    </SamplePage>
  );
};

const styles = StyleSheet.create({
  section: { alignItems: "flex-start", gap: 8 },
  title: { fontSize: 18 },
});

const chip: SandboxEntry = { name: "Chip", components: { ChipSandbox, States } };

export default chip;
