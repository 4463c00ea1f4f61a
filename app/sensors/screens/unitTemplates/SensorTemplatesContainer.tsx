import { Page } from "../../../components/Page";

export const SensorTemplatesContainer = () => <Page title="Sensors">{null}</Page>;
