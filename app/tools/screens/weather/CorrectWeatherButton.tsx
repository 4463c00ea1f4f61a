import { useState } from "react";
import { Button, Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { openOrTell } from "../../../components/openOrTell";
import { webApplicationDomain } from "../../../core/constants";
import { t } from "../../../core/translator";
import { links } from "../../../platform/links";

const LOCATION_SETTINGS = `${webApplicationDomain}/location/location/settings`;

/** Explains that the weather is that of the location's address, so a wrong address has to be corrected. */
export const CorrectWeatherButton = () => {
  const [isOpen, setIsOpen] = useState(false);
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
          <Button asLink onPress={() => void openOrTell(() => links.open(LOCATION_SETTINGS))}>
            {LOCATION_SETTINGS}
          </Button>
        </DialogBox.Content>
      </DialogBox>
    </>
  );
};
