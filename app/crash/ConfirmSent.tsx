import { ScrollView, View } from "react-native";
import { Button, Heading, Icon, Text, useAppTheme, useDynamicStyleSheet } from "../components";
import { t } from "../core/translator";
import { crashSheet } from "./crashSheet";

interface Props {
  /** Missing where the crashed area cannot be drawn again. */
  readonly onContinue?: () => void;
}

export const ConfirmSent = ({ onContinue }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(crashSheet);
  return (
    <ScrollView style={styles.screen} contentContainerStyle={styles.page}>
      <Icon name="emoticon-happy-outline" size={60} color={colors.primary} style={styles.icon} />
      <View style={styles.column}>
        <Heading variant="h6" style={styles.centred}>
          {t("Thank you for your patience.")}
        </Heading>
        <Text style={styles.description}>
          {t("We have received your crash report and are working to resolve the problem.")}
        </Text>
      </View>
      {onContinue && (
        <Button asLink onPress={onContinue}>
          {t("Continue")}
        </Button>
      )}
    </ScrollView>
  );
};
