import { useRef } from "react";
import { Pressable, StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { Heading, Text, useAppTheme, useDimensions, usePromisePortal } from "../../components";
import { ConfigurationTemplate } from "../../components/ConfigurationTemplate";
import { ButtonSize, PromoButton } from "../../components/PromoButton";
import { t } from "../../core/translator";
import { selectStoredLocations } from "../../state/auth/storedLocations";
import { AdvancedConfigDrawer } from "../components/setup/AdvancedConfigDrawer";
import { KioskVersions } from "../components/setup/KioskVersions";
import { SetupLogo } from "../components/setup/SetupLogo";
import { useOpenStep } from "../components/setup/useOpenStep";

const PRESSES_TO_CONFIGURE = 7;

export const Intro = () => {
  const openStep = useOpenStep();
  const { showPortal } = usePromisePortal();
  const { colors } = useAppTheme();
  const { isMobile, height } = useDimensions();
  const size = height > 1000 ? ButtonSize.LARGE : ButtonSize.SMALL;
  const presses = useRef(0);
  /** Offers the way back to the stored locations to somebody who wanted to add one. */
  const hasLocations = useSelector(selectStoredLocations).length > 0;

  const countPress = () => {
    presses.current += 1;
    if (presses.current < PRESSES_TO_CONFIGURE) return;
    presses.current = 0;
    showPortal(AdvancedConfigDrawer);
  };

  return (
    <ConfigurationTemplate
      onBack={hasLocations ? () => openStep("CHOOSE_OR_ADD_LOCATION") : undefined}
      footer={
        <>
          <PromoButton.Group>
            <PromoButton size={size} label={t("Sign In")} onPress={() => openStep("REQUIRE_CREDENTIALS")} />
            <PromoButton
              outlined
              size={size}
              label={t("Connect to a location")}
              onPress={() => openStep("CONNECT_TO_LOCATION")}
            />
          </PromoButton.Group>
          <KioskVersions />
        </>
      }
    >
      <SetupLogo />
      {/* Hidden from keyboard and screen readers: several presses open the settings for test devices. */}
      <Pressable role="presentation" tabIndex={-1} onPress={countPress}>
        <Heading
          variant={isMobile || height <= 600 ? "h3" : "h1"}
          style={[styles.slogan, { color: colors.primary }]}
        >
          {t("Every shift,\ndone right.")}
        </Heading>
      </Pressable>
      <Text style={[styles.text, { color: colors.textMuted }]}>
        {t("Checklists, temperatures and labels for your kitchen, with or without a connection.")}
      </Text>
    </ConfigurationTemplate>
  );
};

const styles = StyleSheet.create({
  slogan: { marginTop: 16, textAlign: "center", textTransform: "uppercase" },
  text: { textAlign: "center" },
});
