// What the local backend answers while the application is served with live reload. Pages of the application may begin
// with the same word as a family of the backend ("/user/..."), so the second word decides.
const target = `http://127.0.0.1:${process.env.BACKEND_PORT}`;
const addresses = ['^/[A-Za-z]+/[Aa][Pp][Ii]/', '^/version/backend', '^/maps/token', '^/fleet/', '^/outside/'];

export default Object.fromEntries(
  addresses.map((address) => [address, { target, secure: false, changeOrigin: false }]),
);
