// The backend beside the application with live reload, which tells by itself when both are ready.
import { fail, readSettings, startServer } from '../backend/server.ts';

startServer(readSettings(process.env)).catch(fail);
