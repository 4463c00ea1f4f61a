import { Page } from "../../../components/Page";

export const AddLoraGatewayContainer = () => <Page title="Gateway Setup">{null}</Page>;
