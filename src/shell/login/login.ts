import { Component } from '@angular/core';

@Component({
  selector: 'app-login',
  template: '<main><h1>Orvanta</h1><button type="button">Login</button></main>',
})
export class LoginComponent {}
