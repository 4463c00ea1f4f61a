import { Page } from "../../../components/Page";

export const AdminSelection = () => <Page title="Sensors Admins">{null}</Page>;
