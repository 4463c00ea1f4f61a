import { Page } from "../../../components/Page";

export const ContactVerificationContainer = () => <Page title="Sensors Admins">{null}</Page>;
