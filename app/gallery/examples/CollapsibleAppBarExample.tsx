/*
 * Places two collapsible app bars in frames of fixed height, one with an editable title and one
 * without, and below them a progress bar moved by a button. Title and progress are separate
 * states, so changing one leaves the other as it is.
 */
import { useState } from "react";
import { View } from "react-native";
import { Button, Text } from "../../components";
import { AnimatedProgressBar } from "../../components/AnimatedProgressBar";
import { CollapsibleAppBar } from "../../components/CollapsibleAppBar";
import { Section } from "../Section";

const noop = () => {};
/**
 * Repeated 40 times below, so that the text is taller than the 320 and 260 high frames and there
 * is something to scroll.
 */
const TEXT = "The header shrinks while this page scrolls up, and comes back with it. ";

export const CollapsibleAppBarExample = () => {
  const [title, setTitle] = useState("Cooling soup");
  // The button adds 0.3 and wraps at 1.1 instead of 1, so a full bar can be reached. From 0.2 it
  // goes to 0.5, 0.8 and then 0, because 0.8 + 0.3 leaves no remainder; later rounds pass through
  // about 0.1, 0.4, 0.7 and 1.
  const [progress, setProgress] = useState(0.2);
  const content = <Text style={{ padding: 16 }}>{TEXT.repeat(40)}</Text>;
  return (
    <>
      <Section title="With a title that can be changed">
        <View style={{ height: 320 }}>
          <CollapsibleAppBar
            titleText={title}
            updateTitle={setTitle}
            subTitle="Tomato soup"
            middleIconName="sun-snowflake"
            leftIconName="close"
            leftIconOnPress={noop}
            rightIconOnPress={noop}
            content={content}
          />
        </View>
      </Section>
      <Section title="With a fixed one">
        <View style={{ height: 260 }}>
          <CollapsibleAppBar
            editable={false}
            titleText="Email work order"
            middleIconName="send"
            leftIconOnPress={noop}
            content={content}
          />
        </View>
      </Section>
      <Section title="A bar that glides">
        <AnimatedProgressBar
          progress={progress}
          trackStyle={{ height: 6, borderRadius: 3, backgroundColor: "#97979740" }}
          barStyle={{ height: 6, borderRadius: 3, backgroundColor: "#0078C8" }}
        />
        <Button outlined onPress={() => setProgress((progress + 0.3) % 1.1)}>
          Further
        </Button>
      </Section>
    </>
  );
};
