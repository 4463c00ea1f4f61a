/*
 * Shows a strip with a link to the installation guide while a sensor is at most three days old.
 */
import { Icon, useAppTheme } from "../../../components";
import { Notice } from "../../../components/Notice";
import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../../../core/time";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { GUIDES } from "../../paths";

interface Props {
  readonly sensorDeviceId: string;
  /** When the sensor was added, in seconds. */
  readonly createTimestamp: number | null | undefined;
}

/**
 * In seconds, like the timestamp it is compared with.
 */
const SHOWN_FOR = 3 * ONE_DAY_IN_SECONDS;

/** Reminds people to put a new sensor into its unit. */
export const InstallationBanner = ({ sensorDeviceId, createTimestamp }: Props) => {
  const { colors } = useAppTheme();
  const history = useHistory();
  // A missing timestamp hides the banner, and so does 0. At exactly three days it still shows. The
  // age is taken while rendering, so an open page drops the banner at its next render after that.
  if (!createTimestamp || nowInSeconds() - createTimestamp > SHOWN_FOR) return null;
  return (
    <Notice
      light
      isStrip
      icon={<Icon name="information" color={colors.primary} />}
      text={t(
        "Don’t forget to install your sensors into the unit. Check out our installation tips for help.",
      )}
      actions={[
        {
          title: t("INSTALLATION TIPS"),
          // Encoded because the id becomes one segment of the path; a `/` or `?` in it would
          // otherwise change the route.
          onPress: () => history.push(`${GUIDES.INSTALLATION_GUIDE}/${encodeURIComponent(sensorDeviceId)}`),
        },
      ]}
    />
  );
};
