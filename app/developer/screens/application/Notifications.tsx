const Notifications = () => null;

export default Notifications;
