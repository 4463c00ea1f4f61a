import { useState } from "react";
import { StyleSheet } from "react-native";
import { Button, layoutMetrics, Text, Touchable, useAppTheme } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { openOrTell } from "../../../components/openOrTell";
import { webApplicationDomain } from "../../../core/constants";
import { t } from "../../../core/translator";
import { links } from "../../../platform/links";

const LOCATION_SETTINGS = `${webApplicationDomain}/location/location/settings`;

/** Explains that the weather is that of the location's address, so a wrong address has to be corrected. */
export const CorrectWeatherButton = () => {
  const [isOpen, setIsOpen] = useState(false);
  const { colors } = useAppTheme();
  const title = t("Weather not correct?");
  return (
    <>
      <Button asLink type="white" onPress={() => setIsOpen(true)}>
        {title}
      </Button>
      <DialogBox title={title} open={isOpen} close={() => setIsOpen(false)}>
        <DialogBox.Content>
          <Text>
            {t("If the weather data is not correct, you need to update your locations contact information.")}
          </Text>
          <Text>{t("Go to the location's settings and update the City, State, and Postal/Zip Code.")}</Text>
          {/* A button's label is as wide as its longest word, and would run out of a phone's dialog. */}
          <Touchable
            role="link"
            onPress={() => void openOrTell(() => links.open(LOCATION_SETTINGS))}
            style={styles.link}
          >
            <Text variant="button" style={{ color: colors.primary }}>
              {LOCATION_SETTINGS}
            </Text>
          </Touchable>
        </DialogBox.Content>
      </DialogBox>
    </>
  );
};

const styles = StyleSheet.create({
  link: { minHeight: layoutMetrics.touchTarget, justifyContent: "center", paddingVertical: 8 },
});
