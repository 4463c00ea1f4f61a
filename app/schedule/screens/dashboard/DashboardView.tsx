import { NotAvailableYet } from "../NotAvailableYet";

const DashboardView = () => <NotAvailableYet />;

export default DashboardView;
