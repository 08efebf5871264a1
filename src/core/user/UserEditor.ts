import { Deferred, type Outcome } from '#core/base/Deferred';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import type { IUser } from './IUser';
import type { IUserEditor } from './IUserEditor';

/** Sends the edited login, password and contact data to the server, and writes what it accepts to the user. */
export class UserEditor implements IUserEditor {
  static {
    Classes.createClass(UserEditor, 'core.user.UserEditor');
  }

  private m_login?: string;
  private m_pass?: string;
  private m_firstName?: string;
  private m_lastName?: string;
  private m_midName?: string;
  private m_company?: string;
  private m_email?: string;
  private m_mobilePhone?: string;
  private m_homePhone?: string;
  private m_workPhone?: string;

  constructor(private readonly m_user: IUser) {
    this.m_login = m_user.getLogin();
    this.m_firstName = m_user.getFirstName();
    this.m_lastName = m_user.getLastName();
    this.m_midName = m_user.getMidName();
    this.m_company = m_user.getCompany();
    this.m_email = m_user.getEmail();
    this.m_mobilePhone = m_user.getMobilePhone();
    this.m_homePhone = m_user.getHomePhone();
    this.m_workPhone = m_user.getWorkPhone();
  }

  getUser(): IUser {
    return this.m_user;
  }

  getLogin(): string | undefined {
    return this.m_login;
  }

  setLogin(login: string): void {
    this.m_login = login;
  }

  getPass(): string | undefined {
    return this.m_pass;
  }

  setPass(pass: string | undefined): void {
    this.m_pass = pass;
  }

  getFirstName(): string | undefined {
    return this.m_firstName;
  }

  setFirstName(firstName: string): void {
    this.m_firstName = firstName;
  }

  getLastName(): string | undefined {
    return this.m_lastName;
  }

  setLastName(lastName: string): void {
    this.m_lastName = lastName;
  }

  getMidName(): string | undefined {
    return this.m_midName;
  }

  setMidName(midName: string): void {
    this.m_midName = midName;
  }

  getCompany(): string | undefined {
    return this.m_company;
  }

  setCompany(company: string): void {
    this.m_company = company;
  }

  getEmail(): string | undefined {
    return this.m_email;
  }

  setEmail(email: string): void {
    this.m_email = email;
  }

  getMobilePhone(): string | undefined {
    return this.m_mobilePhone;
  }

  setMobilePhone(mobilePhone: string): void {
    this.m_mobilePhone = mobilePhone;
  }

  getHomePhone(): string | undefined {
    return this.m_homePhone;
  }

  setHomePhone(homePhone: string): void {
    this.m_homePhone = homePhone;
  }

  getWorkPhone(): string | undefined {
    return this.m_workPhone;
  }

  setWorkPhone(workPhone: string): void {
    this.m_workPhone = workPhone;
  }

  commit(): Outcome<[], RequestFailure> {
    return this.save();
  }

  save(): Outcome<[], RequestFailure> {
    const saved = new Deferred<[], RequestFailure>();
    const data = {
      login: this.m_login,
      sessionid: this.m_user.getSessionId(),
      email: this.m_email,
      workphone: this.m_workPhone,
      smsphone: this.m_mobilePhone,
      lastname: this.m_lastName,
      firstname: this.m_firstName,
      midname: this.m_midName,
      company: this.m_company,
      ...(this.m_pass && { password: this.m_pass }),
    };
    hvAjax(urls.USER_UPDATE, { data })
      .done(() => {
        this.doCommit();
        saved.resolve();
      })
      .fail((...failure) => saved.reject(...failure));
    return saved.promise();
  }

  /** The home phone is not among them: the server takes none. Nor is the password: he signs in with it anew. */
  private doCommit(): void {
    const user = this.m_user;
    if (this.m_login) user.setLogin(this.m_login);
    user.__setFirstName(this.m_firstName);
    user.__setLastName(this.m_lastName);
    user.__setMidName(this.m_midName);
    user.__setCompany(this.m_company);
    user.__setEmail(this.m_email);
    user.__setMobilePhone(this.m_mobilePhone);
    user.__setWorkPhone(this.m_workPhone);
  }
}
