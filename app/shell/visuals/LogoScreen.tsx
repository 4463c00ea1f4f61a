import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Text, layoutMetrics, useAppTheme } from "../../components";
import { ResolveUriImage } from "../../components/image/ResolveUriImage";
import { Logo } from "../../components/Logo";
import { useExternalScreens } from "../../components/useExternalScreens";
import { useCheckisTarvo } from "../../device/kiosk/useCheckisTarvo";
import { externalScreens } from "../../platform/externalScreens";
import { selectVisuals } from "../../state/visuals";

/** Part of the brand, so it isn't translated. */
const POWERED_BY = "Powered by";
const LOGO_ALONE = 200;
const LOGO_BELOW = 30;

/** On kiosk tablets with a second screen, shows guests the company's logo there. */
export const LogoScreen = () => {
  const isKiosk = useCheckisTarvo();
  const [screen] = useExternalScreens();
  if (screen === undefined || isKiosk === false) return null;
  return <externalScreens.View screen={screen}>{isKiosk ? <CompanyLogo /> : <View />}</externalScreens.View>;
};

const CompanyLogo = () => {
  const { colors } = useAppTheme();
  const { logoUri, externalDisplay } = useSelector(selectVisuals);
  const { scaleFactor } = externalDisplay;
  return (
    <View style={[styles.screen, { backgroundColor: colors.white1 }]}>
      {logoUri ? (
        <>
          <ResolveUriImage uri={logoUri} resizeMode="contain" style={styles.companyLogo} />
          <View style={styles.maker}>
            <Text
              style={{ color: colors.black7, fontSize: layoutMetrics.font.size.largeContent * scaleFactor }}
            >
              {POWERED_BY}
            </Text>
            <Logo size={LOGO_BELOW * scaleFactor} color={colors.black7} />
          </View>
        </>
      ) : (
        <Logo size={LOGO_ALONE * scaleFactor} />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: "center", justifyContent: "center" },
  companyLogo: { width: "100%", height: "50%" },
  maker: { position: "absolute", bottom: 4, flexDirection: "row", alignItems: "center", gap: 4 },
});
