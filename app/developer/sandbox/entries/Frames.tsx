/*
 * Shows two page frames with sample content: a list beside its open item, and a set-up page with a
 * footer. The first is driven by one piece of state; the second has none, and its back handler
 * does nothing.
 */
import { useState } from "react";
import { StyleSheet } from "react-native";
import { Button, EmptyState, Heading, ListItem, Text } from "../../../components";
import { ConfigurationTemplate } from "../../../components/ConfigurationTemplate";
import { SideDrawerFrame } from "../../../components/SideDrawerFrame";
import type { SandboxEntry } from "../types";

const LISTS = ["Morning opening", "Receiving a delivery", "Closing"];

/** A list, and beside it the item that is open. */
const Column = () => {
  // This one value sets the selected row, the content, the responsive state and the back button's
  // text, so they cannot disagree. Pressing "Closing" selects that row and gives "SHOW_CONTENT";
  // going back sets null, which brings "SHOW_DRAWER", the empty state and the text "Lists".
  const [open, setOpen] = useState<string | null>(null);
  return (
    <SideDrawerFrame
      drawer={LISTS.map((title) => (
        <ListItem key={title} title={title} selected={title === open} onPress={() => setOpen(title)} />
      ))}
      content={open ? <Text style={styles.text}>{open}</Text> : <EmptyState header="Select a list" />}
      responsiveState={open ? "SHOW_CONTENT" : "SHOW_DRAWER"}
      backButtonConfig={{ text: open ?? "Lists", onPress: () => setOpen(null) }}
    />
  );
};

/** A page of the set-up, which comes before the application itself. */
const SetUp = () => (
  <ConfigurationTemplate onBack={() => {}} footer={<Button size="large">Continue</Button>}>
    <Heading>Connect this device</Heading>
    <Text>Where there is room, the page is a panel in the middle.</Text>
  </ConfigurationTemplate>
);

const styles = StyleSheet.create({ text: { padding: 16 } });

const frames: SandboxEntry = {
  name: "Frames",
  components: { SideDrawerFrame: Column, ConfigurationTemplate: SetUp },
};

export default frames;
