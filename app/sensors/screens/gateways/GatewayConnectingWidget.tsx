import { StyleSheet, View } from "react-native";
import { Button, Text } from "../../../components";
import { useWebView } from "../../../components/WebView/useWebView";
import { TROUBLESHOOTING_LINKS } from "../../../core/application/support";
import { t } from "../../../core/translator";
import { DetailsSection } from "../../components/DetailsSection";

interface Props {
  readonly gatewayType: keyof typeof TROUBLESHOOTING_LINKS.GATEWAY;
  /** It has never reported. */
  readonly isInitializing: boolean;
  readonly hasDisconnectAlert: boolean;
}

/** What to do about a gateway that does not report. */
export const GatewayConnectingWidget = ({ gatewayType, isInitializing, hasDisconnectAlert }: Props) => {
  const openWebView = useWebView();
  const renderGuide = (text: string) => (
    <View style={styles.line}>
      <Text style={styles.text}>{text}</Text>
      <Button asLink onPress={() => openWebView(TROUBLESHOOTING_LINKS.GATEWAY[gatewayType])}>
        {t("troubleshooting guide.")}
      </Button>
    </View>
  );
  if (isInitializing)
    return (
      <DetailsSection title={t("Gateway Connecting")}>
        <Text style={styles.text}>{t("A gateway can take up to 5 minutes to connect.")}</Text>
        {renderGuide(t("If installation takes longer than 5 minutes you can check out our"))}
      </DetailsSection>
    );
  return (
    hasDisconnectAlert && (
      <DetailsSection title={t("Gateway Disconnected")}>
        <Text style={styles.text}>
          {t("The Gateway is Disconnected. Resolve quickly to avoid rapid sensor battery drain.")}
        </Text>
        {renderGuide(t("See"))}
      </DetailsSection>
    )
  );
};

const styles = StyleSheet.create({
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", justifyContent: "center" },
  text: { textAlign: "center" },
});
