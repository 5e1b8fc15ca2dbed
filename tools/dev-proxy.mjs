// What the local backend answers while the application is served with live reload.
const target = `http://127.0.0.1:${process.env.BACKEND_PORT}`;
const prefixes = [
  'user',
  'servicemanagement',
  'proceduremanagement',
  'notification',
  'orderformmanagement',
  'availability',
  'ovel',
  'version',
  'maps',
  'fleet',
  'outside',
];

export default Object.fromEntries(
  prefixes.map((prefix) => [`/${prefix}/`, { target, secure: false, changeOrigin: false, xfwd: true }]),
);
