const DeviceManagerContainer = () => null;

export default DeviceManagerContainer;
