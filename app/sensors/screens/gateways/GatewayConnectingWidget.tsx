/*
 * Picks one of three notices from its props, or draws nothing. A gateway that has never reported
 * comes first, then one with a disconnect alert, and last the success for somebody who watched it
 * connect. The first two end in a link to the guide for that type of gateway.
 */
import { StyleSheet, View } from "react-native";
import { Button, Text } from "../../../components";
import { useWebView } from "../../../components/WebView/useWebView";
import { TROUBLESHOOTING_LINKS } from "../../../core/application/support";
import { t } from "../../../core/translator";
import { DetailsSection } from "../../components/DetailsSection";

interface Props {
  /**
   * Typed by the keys of the links, so a type without a guide doesn't compile.
   */
  readonly gatewayType: keyof typeof TROUBLESHOOTING_LINKS.GATEWAY;
  /** The gateway has never reported. */
  readonly isInitializing: boolean;
  /** The page was open while the gateway connected, so it also tells of the success. */
  readonly hasWaited: boolean;
  readonly hasDisconnectAlert: boolean;
}

/** Says what to do about a gateway that doesn't report, and what comes next once it does. */
export const GatewayConnectingWidget = ({
  gatewayType,
  isInitializing,
  hasWaited,
  hasDisconnectAlert,
}: Props) => {
  const openWebView = useWebView();
  const renderGuide = (text: string) => (
    <View style={styles.line}>
      <Text style={styles.text}>{text}</Text>
      <Button asLink onPress={() => openWebView(TROUBLESHOOTING_LINKS.GATEWAY[gatewayType])}>
        {t("troubleshooting guide.")}
      </Button>
    </View>
  );
  // Asked before the alert: a gateway that has never reported is called connecting even if a
  // disconnect alert exists for it.
  if (isInitializing)
    return (
      <DetailsSection title={t("Gateway Connecting")}>
        <Text style={styles.text}>{t("A gateway can take up to 5 minutes to connect.")}</Text>
        {renderGuide(t("If installation takes longer than 5 minutes you can check out our"))}
      </DetailsSection>
    );
  if (hasDisconnectAlert)
    return (
      <DetailsSection title={t("Gateway Disconnected")}>
        <Text style={styles.text}>
          {t("The Gateway is Disconnected. Resolve quickly to avoid rapid sensor battery drain.")}
        </Text>
        {renderGuide(t("See"))}
      </DetailsSection>
    );
  // If the gateway was already connected when the page opened, hasWaited is false, and React draws
  // false as nothing. If the page first saw it without a report, the success shows as soon as one
  // arrives.
  return (
    hasWaited && (
      <DetailsSection title={t("Gateway Connected")}>
        <Text style={styles.text}>{t("Now you can add the sensors near it.")}</Text>
      </DetailsSection>
    )
  );
};

/**
 * The line wraps, so on a narrow screen the link moves below the text instead of being squeezed
 * beside it.
 */
const styles = StyleSheet.create({
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", justifyContent: "center" },
  text: { flexShrink: 1, textAlign: "center" },
});
