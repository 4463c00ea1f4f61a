/*
 * Shows the timer widget in two ways. The first sample takes its values from the sandbox's
 * controls, where a single text field serves for both a picture and an icon. The second shows
 * fixed cases: different lengths of time, and a picture that goes over the edge.
 */
import { StyleSheet, View } from "react-native";
import { checkIsIconName } from "../../../components";
import { TimerWidget } from "../../../components/timer/TimerWidget";
import { useBoolean, useNumber, useText } from "../declarations";
import { PICTURE } from "../samples/pictures";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

/**
 * Icons have lower-case names. In an address only the scheme is made lower case, as the rest may depend on its
 * capitals.
 */
const readPicture = (text: string) => {
  if (/^(https?|data):/i.test(text))
    return { imageUri: text.replace(/^\w+/, (scheme) => scheme.toLowerCase()) };
  const iconName = text.toLowerCase();
  // "Food-Drumstick" is found as food-drumstick. Text that is neither an address nor a known icon,
  // as while somebody is still typing, gives no props, and the widget is drawn without a picture.
  return checkIsIconName(iconName) ? { iconName } : {};
};

const TimerWidgetSandbox = () => {
  const timeInSeconds = useNumber("Time in Seconds", 300);
  const name = useText("Name", "Cheddar Cheese");
  const picture = useText("Image URI or Icon Name", PICTURE);
  const offsetImage = useBoolean("Offset Image", true);
  // The width applies to the container, which never gets wider than the page.
  const width = useNumber("Container width", 384);
  return (
    <SamplePage>
      <View style={{ width, maxWidth: "100%", height: 150 }}>
        <TimerWidget
          {...readPicture(picture)}
          name={name}
          timeInSeconds={timeInSeconds}
          offsetImage={offsetImage}
        />
      </View>
    </SamplePage>
  );
};

const States = () => (
  <SamplePage>
    <Section title="Hours, minutes and seconds before its end">
      {[3600, 240, 2].map((seconds) => (
        <View key={seconds} style={styles.card}>
          <TimerWidget name="Grilled chicken breast" iconName="food-drumstick" timeInSeconds={seconds} />
        </View>
      ))}
    </Section>
    <Section title="A picture over the edge">
      <View style={styles.card}>
        <TimerWidget offsetImage name="Soup" imageUri={PICTURE} timeInSeconds={5400} />
      </View>
    </Section>
  </SamplePage>
);

const styles = StyleSheet.create({ card: { height: 150, maxWidth: 384 } });

const timerWidget: SandboxEntry = {
  name: "Timer Widget",
  components: { TimerWidget: TimerWidgetSandbox, States },
};

export default timerWidget;
