/*
 * Shows the hardware facts of a sensor as rows. The ID and the broadcast method keep their row
 * with a placeholder when unknown, while the other facts are left out.
 */
import { t } from "../../../core/translator";
import { DetailsRow, DetailsSection } from "../../components/DetailsSection";
import { NO_READING_VALUE } from "../../constants";
import { trimPaddedZeros } from "../../devices";

type Text = string | null | undefined;

/**
 * The names equal those of the query's fields, because `SensorContent` spreads the whole sensor
 * into these props.
 */
interface Props {
  readonly userReadableId: Text;
  readonly type: Text;
  readonly frequency: Text;
  readonly model: Text;
  readonly firmwareVersion: Text;
}

/**
 * Lowers the rest too: "BLUETOOTH" becomes "Bluetooth". An empty text stays empty.
 */
const capitalize = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();

/** Facts about the sensor's hardware. */
export const SensorDetails = ({ userReadableId, type, frequency, model, firmwareVersion }: Props) => (
  <DetailsSection title={t("Sensor Details")}>
    <DetailsRow label="ID">{userReadableId ? trimPaddedZeros(userReadableId) : NO_READING_VALUE}</DetailsRow>
    <DetailsRow label={t("Broadcast method")}>{type ? capitalize(type) : NO_READING_VALUE}</DetailsRow>
    {frequency != null && <DetailsRow label={t("Frequency")}>{frequency}</DetailsRow>}
    {model != null && <DetailsRow label={t("Model")}>{model}</DetailsRow>}
    {firmwareVersion != null && <DetailsRow label={t("Firmware")}>{firmwareVersion}</DetailsRow>}
  </DetailsSection>
);
