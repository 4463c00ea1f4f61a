/*
 * Lays out pictures, avatars, floating buttons, an action menu and timers in their different
 * states. It keeps no state of its own: each variant is fixed by its props, and the handlers do
 * nothing. The two picture addresses are shared, so images, avatars and a timer draw on the same
 * sources.
 */
import { View } from "react-native";
import { ActionMenu } from "../../components/ActionMenu";
import { FAB } from "../../components/FAB";
import { ResolvedImage } from "../../components/image/ResolvedImage";
import { QrCodePicture } from "../../components/QrCodePicture";
import { TimerWidget } from "../../components/timer/TimerWidget";
import { UserAvatar } from "../../components/UserAvatar";
import { Section } from "../Section";

/**
 * Resolved against the page's address to get an absolute one. `location` is a browser global read
 * while the module loads, so importing this module needs a web page around it.
 */
const PHOTO = new URL("/icon.svg", location.href).href;
/**
 * Meant not to load. It is used for an image that offers `reload` and for an avatar that has a
 * name besides its picture.
 */
const MISSING = new URL("/no-such-image.png", location.href).href;
const BOX = { width: 160, height: 120 };
const reload = () => {};

/**
 * The second image has no `uri` at all, just resolver details that say it is still downloading.
 * Avatars come with a full name, a first name alone, a picture alone, or a failing picture with a
 * name. The timers start at one hour, four minutes and two seconds, so the third runs out almost
 * at once; the last, with a picture instead of an icon, starts at an hour and a half.
 */
export const ImageExample = () => (
  <>
    <Section row title="Images">
      <ResolvedImage uri={PHOTO} accessibilityLabel="Logo" resizeMode="contain" style={BOX} />
      <ResolvedImage uriResolverDetails={{ downloading: true, reload }} style={BOX} />
      <ResolvedImage uri={MISSING} uriResolverDetails={{ reload }} style={BOX} />
    </Section>
    <Section title="Code for a camera">
      <QrCodePicture text="KEVRA" />
    </Section>
    <Section row title="Avatars">
      {[24, 32, 40, 48, 72].map((size) => (
        <UserAvatar key={size} size={size} firstName="ann" lastName="lee" />
      ))}
      <UserAvatar firstName="Ann" onPress={() => {}} />
      <UserAvatar size={48} uri={PHOTO} />
      <UserAvatar size={48} uri={MISSING} firstName="Bo" lastName="Ek" />
    </Section>
    <Section row title="Floating buttons">
      {(["default", "contrast", "primary", "accent"] as const).map((type) => (
        <FAB key={type} type={type} icon="plus" accessibilityLabel={type} />
      ))}
      <FAB small icon="sync" accessibilityLabel="Small" />
      <FAB icon="send" label="Send" accessibilityLabel="Send" />
      <FAB disabled icon="plus" accessibilityLabel="Disabled" />
      <FAB disabled loading type="primary" icon="plus" accessibilityLabel="Busy" />
    </Section>
    <Section title="Action menu">
      <View style={{ height: 240 }}>
        <ActionMenu
          onPress={() => {}}
          actions={[
            { id: 0, icon: "plus", label: "Add a gateway" },
            { id: 1, icon: "delete", label: "Remove gateways" },
          ]}
        />
      </View>
    </Section>
    <Section title="Timers">
      {[3600, 240, 2].map((seconds) => (
        <View key={seconds} style={{ height: 150, maxWidth: 384 }}>
          <TimerWidget name="Grilled chicken breast" iconName="food-drumstick" timeInSeconds={seconds} />
        </View>
      ))}
      <View style={{ height: 150, maxWidth: 384 }}>
        <TimerWidget offsetImage name="Soup" imageUri={PHOTO} timeInSeconds={5400} />
      </View>
    </Section>
  </>
);
