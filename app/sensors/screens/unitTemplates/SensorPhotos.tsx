import { Page } from "../../../components/Page";

export const SensorPhotos = () => <Page title="Sensor Photos">{null}</Page>;
