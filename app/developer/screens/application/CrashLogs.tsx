const CrashLogs = () => null;

export default CrashLogs;
