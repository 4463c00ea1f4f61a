/*
 * Shows the collapsible app bar once as a whole page with two switchable options, and once as two
 * examples in boxes of fixed height. Where the title can be edited, the page holds it in state,
 * passes it in as titleText and receives the new one through updateTitle. The three bars share one
 * list of tall rows as their content.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../../components";
import { CollapsibleAppBar } from "../../../components/CollapsibleAppBar";
import { useBoolean } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const noop = () => {};
const NUMBERS = Array.from({ length: 10 }, (_, index) => index + 1);

const DemoList = () => {
  // The sheet is a function of the theme, so it has to go through this hook inside a component. It
  // is declared further down, which works because this body runs on render, after the module has
  // loaded.
  const styles = useDynamicStyleSheet(sheet);
  return NUMBERS.map((number) => (
    <View key={number} style={styles.row}>
      <Text variant="h3">{number}</Text>
    </View>
  ));
};

const CollapsibleAppBarSandbox = () => {
  const [title, setTitle] = useState("Sanitization");
  const editable = useBoolean("Editable", true);
  const focusTextInput = useBoolean("Focus Text Input", true);
  return (
    <CollapsibleAppBar
      titleText={title}
      updateTitle={setTitle}
      editable={editable}
      focusTextInput={focusTextInput}
      content={<DemoList />}
    />
  );
};

const States = () => {
  // Serves the first example alone; the second has a constant title, editable off and no
  // updateTitle.
  const [title, setTitle] = useState("Cooling soup");
  return (
    <SamplePage>
      <Section title="With a title that can be changed">
        <View style={heights.full}>
          <CollapsibleAppBar
            titleText={title}
            updateTitle={setTitle}
            subTitle="Tomato soup"
            middleIconName="sun-snowflake"
            leftIconName="close"
            leftIconOnPress={noop}
            rightIconOnPress={noop}
            content={<DemoList />}
          />
        </View>
      </Section>
      <Section title="With a fixed one">
        <View style={heights.low}>
          <CollapsibleAppBar
            editable={false}
            titleText="Email work order"
            middleIconName="send"
            leftIconOnPress={noop}
            content={<DemoList />}
          />
        </View>
      </Section>
    </SamplePage>
  );
};

/**
 * Ten rows of 200 make 2000 of content, far more than 320 or 260, so the list overflows in both
 * boxes.
 */
const heights = StyleSheet.create({ full: { height: 320 }, low: { height: 260 } });

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      height: 200,
      alignItems: "center",
      justifyContent: "center",
      borderBottomWidth: 1,
      borderBottomColor: colors.gray300,
      backgroundColor: colors.gray100,
    },
  });

const collapsibleAppBar: SandboxEntry = {
  name: "CollapsibleAppBar",
  components: { CollapsibleAppBar: CollapsibleAppBarSandbox, States },
};

export default collapsibleAppBar;
