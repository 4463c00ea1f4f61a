import { StyleSheet, View } from "react-native";
import { LoginButton } from "../../auth/components/LoginButton";
import { layoutMetrics, useAppTheme, useDimensions } from "../../components";
import { showProfile } from "../../team/profile/showProfile";
import { TopBarWeather } from "../../tools/components/TopBarWeather";
import { DateDisplay } from "./DateDisplay";
import { MenuButton } from "./MenuButton";
import { SyncStatus } from "./SyncStatus";

interface Props {
  readonly isMenuOpen: boolean;
  readonly onMenuPress: () => void;
}

export const TopBar = ({ isMenuOpen, onMenuPress }: Props) => {
  const { colors } = useAppTheme();
  const { isMobile } = useDimensions();
  return (
    <View
      role="banner"
      style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}
    >
      <MenuButton isOpen={isMenuOpen} onPress={onMenuPress} />
      {!isMobile && (
        <View style={styles.side}>
          <DateDisplay />
        </View>
      )}
      <SyncStatus />
      <View style={[styles.end, !isMobile && styles.side]}>
        {!isMobile && <TopBarWeather />}
        <LoginButton showProfile={showProfile} />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  bar: {
    // Not a fixed height, since the device's texts may be larger.
    minHeight: layoutMetrics.topInfoBarHeight,
    flexDirection: "row",
    // In a magnified page the last part wraps into a second line.
    flexWrap: "wrap",
    alignContent: "stretch",
    alignItems: "center",
    columnGap: 8,
    paddingRight: 16,
    borderBottomWidth: 1,
  },
  /** Both sides have the same width, so that the middle is centred. */
  side: { width: 184, paddingLeft: 16 },
  end: {
    marginLeft: "auto",
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "flex-end",
    gap: 8,
    paddingVertical: 4,
  },
});
