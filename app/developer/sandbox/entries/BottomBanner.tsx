/*
 * Shows the bottom banner, once with controls for its icon, text and two colours, and once in two
 * fixed forms. A press on any of them shows a short snackbar, as a sign that it arrived.
 */
import { StyleSheet, View } from "react-native";
import { lightTheme } from "../../../components";
import { BottomBanner } from "../../../components/BottomBanner";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useSelect, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

// The light theme's colours in both themes: a banner with colours of its own has one for its text, too.
const { colors } = lightTheme;

const ICONS = [
  { label: "Offline", value: "cloud-off-outline" },
  { label: "Announcements", value: "bullhorn" },
] as const;
/**
 * The values are the colours themselves, so a chosen one goes straight to the banner without a
 * lookup by name.
 */
const CATEGORY_COLORS = [
  { label: "Grey", value: colors.gray50 },
  { label: "Blue", value: colors.blue500 },
  { label: "Red", value: colors.red500 },
];
const TEXT_COLORS = [
  { label: "Black", value: colors.black4 },
  { label: "White", value: colors.white1 },
];

const press = () => SnackbarManager.show("Pressed", { duration: 1000 });

/**
 * The first value of each select is also among its options, so the panel can show it as chosen.
 * Background and text are chosen apart, which allows pairs that are hard to read, such as white on
 * grey.
 */
const BottomBannerSandbox = () => {
  const icon = useSelect("Icon", "cloud-off-outline", ICONS);
  const text = useText("Text", "You’re offline.");
  const backgroundColor = useSelect("Category Color", colors.gray50, CATEGORY_COLORS);
  const textColor = useSelect("Text Color", colors.black4, TEXT_COLORS);
  return (
    <View style={styles.page}>
      <BottomBanner
        icon={icon}
        text={text}
        backgroundColor={backgroundColor}
        textColor={textColor}
        onPress={press}
      />
    </View>
  );
};

/**
 * The first banner passes no colours and so shows the component's own; the second sets background
 * and text together.
 */
const States = () => (
  <SamplePage>
    <BottomBanner icon="wifi-off" text="You are offline" onPress={press} />
    <BottomBanner
      icon="bell-outline"
      text="3 unread announcements"
      backgroundColor={colors.blue500}
      textColor={colors.white1}
      onPress={press}
    />
  </SamplePage>
);

const styles = StyleSheet.create({ page: { padding: 16 } });

const bottomBanner: SandboxEntry = {
  name: "Bottom Banner",
  components: { "Bottom Banner Sandbox": BottomBannerSandbox, States },
};

export default bottomBanner;
