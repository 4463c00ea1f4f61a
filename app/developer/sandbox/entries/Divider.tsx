/*
 * Two pages for the divider: one has the line alone in a padded view, the other puts it between
 * two texts. The divider gets no props in either, so both show its defaults.
 */
import { StyleSheet, View } from "react-native";
import { Divider, Text } from "../../../components";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const DividerSandbox = () => (
  <View style={styles.page}>
    <Divider />
  </View>
);

const States = () => (
  <SamplePage>
    <Section title="Between two texts">
      <Text>Above</Text>
      <Divider />
      <Text>Below</Text>
    </Section>
  </SamplePage>
);

const styles = StyleSheet.create({ page: { padding: 12 } });

const divider: SandboxEntry = { name: "Divider", components: { DividerSandbox, States } };

export default divider;
