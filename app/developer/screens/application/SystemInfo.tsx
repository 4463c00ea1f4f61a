const SystemInfo = () => null;

export default SystemInfo;
